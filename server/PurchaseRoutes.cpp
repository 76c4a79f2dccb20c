/*
 * Plays the part of a store by letting each handler build a Customer from the request first. Its
 * constructor settles the payments that still wait and then carries expired subscriptions on, so
 * what the handler reads next is up to date without any timer. Payments and subscriptions live in
 * the "purchases" file under the device's name, and the Customer only holds a reference into it.
 */
#include "server/PurchaseRoutes.h"

#include <fstream>

namespace server {
namespace {

// The ll matters: 30 days are 2,592,000,000 milliseconds, more than a 32-bit int holds.
constexpr std::int64_t kPeriod = 30ll * 86'400'000; // milliseconds that a subscription runs, and once more

// Read anew at each call, so an edited products.json counts at once; a missing or broken file
// makes parse throw.
Json Products(const State& state) { // by their ids in the store
    std::ifstream file(state.contentFolder + "/products.json");
    return Json::parse(file);
}

// Whoever plays on a device.
class Customer {
public:
    explicit Customer(GameRequest& request)
        : _self(request.File("purchases")[request.Text("Device")]), _now(request.state.settings.Now()) {
        // emplace leaves what is there alone, so only a new device gets empty members. Both must
        // exist before the calls below walk through them.
        _self.emplace("Payments", Json::object());
        _self.emplace("Subscriptions", Json::object());
        DecidePayments(request.state.settings.Payments());
        RenewSubscriptions();
    }

    Json& Payments() { return _self["Payments"]; }           // by key
    Json& Subscriptions() { return _self["Subscriptions"]; } // by product

    // Filed as waiting and then decided like any other, so under Accept or Refuse the payment is
    // settled before this returns.
    void Pay(const std::string& key, const std::string& product, bool isSubscription, PaymentAnswer answer) {
        Payments()[key] = {
            {"Id", MakeToken()},
            {"Product", product},
            {"IsSubscription", isSubscription},
            {"State", "Waiting"}};
        DecidePayments(answer);
    }
    // As the game is told of it: with the end of the subscription that it has begun.
    Json Tell(const std::string& key) {
        // A copy, so that Until reaches the reply but not the file. The key must be known already.
        Json payment = Payments()[key];
        const Json& subscriptions = Subscriptions();
        if (const auto begun = subscriptions.find(payment.value("Product", "")); begun != subscriptions.end())
            payment["Until"] = begun->at("Until");
        return payment;
    }

private:
    void DecidePayments(PaymentAnswer answer) {
        if (answer == PaymentAnswer::Wait)
            return;
        for (Json& payment : Payments()) {
            // Each payment is decided once; otherwise every request would lengthen its
            // subscription again.
            if (payment["State"] != "Waiting")
                continue;
            payment["State"] = answer == PaymentAnswer::Accept ? "Paid" : "Refused";
            if (answer == PaymentAnswer::Accept && payment["IsSubscription"])
                Subscribe(payment["Product"]);
        }
    }

    // Whoever pays for a running subscription has it for longer.
    void Subscribe(const std::string& product) {
        const Json running = Subscriptions().value(product, Json::object());
        // With 10 days left, the new end is 40 days from now; a lapsed or first subscription
        // counts from now.
        const std::int64_t begin = std::max(_now, running.value("Until", _now));
        Subscriptions()[product] = {{"Until", begin + kPeriod}, {"IsCancelled", false}};
    }

    void RenewSubscriptions() {
        for (Json& subscription : Subscriptions()) {
            // Catches up on all periods missed: an end 65 days ago moves on three times, to 25
            // days ahead. A cancelled subscription keeps its end.
            while (!subscription["IsCancelled"] && subscription["Until"] <= _now)
                subscription["Until"] = subscription["Until"].get<std::int64_t>() + kPeriod;
        }
    }

    Json& _self;
    const std::int64_t _now;
};

} // namespace

Json ListProducts(GameRequest& request) {
    return {{"Products", Products(request.state)}, {"Subscriptions", Customer(request).Subscriptions()}};
}

Json BuyProduct(GameRequest& request) {
    Customer customer(request);
    const std::string key = request.body.at("Key"), product = request.body.at("Product");
    if (!customer.Payments().contains(key)) {
        // An unknown product throws here, before anything is filed.
        const bool isSubscription = Products(request.state).at(product).at("IsSubscription");
        customer.Pay(key, product, isSubscription, request.state.settings.Payments());
    }
    return {{"Payment", customer.Tell(key)}};
}

Json DeliverPurchases(GameRequest& request) {
    Customer customer(request);
    Json delivered = Json::object();
    for (const std::string key : request.body.at("Keys")) {
        // A key never seen is filed as refused, so a purchase that arrives late under it finds the
        // key taken and isn't charged.
        customer.Payments().emplace(key, Json{{"State", "Refused"}});
        delivered[key] = customer.Tell(key);
    }
    for (const auto& [key, payment] : customer.Payments().items()) {
        if (payment["State"] == "Paid")
            delivered[key] = customer.Tell(key);
    }
    return {{"Payments", delivered}};
}

Json ClosePurchase(GameRequest& request) {
    // The payment stays in the file, and its key stays used; it just no longer counts as paid, so
    // DeliverPurchases stops offering it unasked.
    Customer(request).Payments().at(request.Text("Key"))["State"] = "Closed";
    return {};
}

} // namespace server
