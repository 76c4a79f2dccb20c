#include "server/PurchaseRoutes.h"

#include "server/GameRequest.h"

#include <fstream>

namespace server {
namespace {

constexpr std::int64_t kPeriod = 30ll * 86'400'000; // milliseconds that a subscription runs, and once more

Json Products(const State& state) { // by their ids in the store
    std::ifstream file(state.contentFolder + "/products.json");
    return Json::parse(file);
}

// Whoever plays on a device.
class Customer {
public:
    Customer(const State& state, const Json& body)
        : _purchases(state, "purchases"), _device(body.at("Device")), _now(state.settings.Now()) {
        Json& customer = _purchases.all[_device];
        customer.emplace("Payments", Json::object());
        customer.emplace("Subscriptions", Json::object());
        DecidePayments(state.settings.Payments());
        RenewSubscriptions();
    }
    void Save() const { _purchases.Save(); }

    Json& Payments() { return _purchases.all[_device]["Payments"]; }           // by key
    Json& Subscriptions() { return _purchases.all[_device]["Subscriptions"]; } // by product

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
        const std::int64_t begin = std::max(_now, running.value("Until", _now));
        Subscriptions()[product] = {{"Until", begin + kPeriod}, {"IsCancelled", false}};
    }

    void RenewSubscriptions() {
        for (Json& subscription : Subscriptions()) {
            while (!subscription["IsCancelled"] && subscription["Until"] <= _now)
                subscription["Until"] = subscription["Until"].get<std::int64_t>() + kPeriod;
        }
    }

    Record _purchases;
    const std::string _device;
    const std::int64_t _now;
};

} // namespace

void ListProducts(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        Customer customer(state, body);
        customer.Save();
        Answer(response, kOk, {{"Products", Products(state)}, {"Subscriptions", customer.Subscriptions()}});
    });
}

void BuyProduct(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        Customer customer(state, body);
        const std::string key = body.at("Key"), product = body.at("Product");
        if (!customer.Payments().contains(key)) {
            const bool isSubscription = Products(state).at(product).at("IsSubscription");
            customer.Pay(key, product, isSubscription, state.settings.Payments());
        }
        customer.Save();
        Answer(response, kOk, {{"Payment", customer.Tell(key)}});
    });
}

void DeliverPurchases(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        Customer customer(state, body);
        Json delivered = Json::object();
        for (const std::string key : body.at("Keys")) {
            customer.Payments().emplace(key, Json{{"State", "Refused"}});
            delivered[key] = customer.Tell(key);
        }
        for (const auto& [key, payment] : customer.Payments().items()) {
            if (payment["State"] == "Paid")
                delivered[key] = customer.Tell(key);
        }
        customer.Save();
        Answer(response, kOk, {{"Payments", delivered}});
    });
}

void ClosePurchase(State& state, const httplib::Request& request, httplib::Response& response) {
    WithBody(request, response, [&](const Json& body) {
        Customer customer(state, body);
        customer.Payments().at(body.at("Key").get<std::string>())["State"] = "Closed";
        customer.Save();
        Answer(response, kOk);
    });
}

} // namespace server
