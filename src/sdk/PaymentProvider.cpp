/*
 * Carries purchases from the payment sheet to the server and its answers back as events. Purchase
 * queues a question, Answer takes the front one and sends it to "buy", and Tell turns the payment
 * in the reply into an event. Deliver feeds payments that are still open through the same Tell,
 * and Close ends one. The queue and _underWay show which keys are still being asked for, _over
 * which are finished; Deliver leaves out both kinds.
 */
#include "sdk/PaymentProvider.h"

#include "config/IAPCatalogConfig.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "net/NetWorkHelper.h"
#include "utility/DeviceUtility.h"

using engine::Json;

namespace {

constexpr double kTimeLimit = 10;                  // seconds of play
constexpr const char* kCustomer = "StoreCustomer"; // among the preferences

// By the first id of the device: a phone's store still knows its customer when the device has got a new one.
std::string Customer() {
    engine::Preferences& preferences = engine::World::Current().preferences;
    if (preferences.Text(kCustomer).empty())
        preferences.SetText(kCustomer, DeviceUtility::GetDeviceId());
    return preferences.Text(kCustomer);
}

// Adds the customer to each request, so the body must be a JSON object, even if an empty one.
engine::Step
Ask(const char* route, Json body, Callback<const Json&> onAnswer, Callback<const Json*> onFailure) {
    body["Device"] = Customer();
    return NetWorkHelper::UniversalNetCall(
        kTimeLimit,
        std::string("purchase/") + route,
        std::move(body),
        std::move(onAnswer),
        std::move(onFailure));
}

// Goes through the catalogue, not the reply, so the products keep the catalogue's order and those
// the store doesn't sell are left out. A product without a price throws, and the whole list is
// given up.
PaymentProvider::Products ReadProducts(const Json& reply) {
    const Json& sold = reply.at("Products");
    const Json& subscriptions = reply.at("Subscriptions");
    PaymentProvider::Products products;
    for (const IAPCatalogData& row : IAPCatalogConfig::Instance().ListSheet()) {
        const std::string& id = row.GPStoreID;
        if (!sold.contains(id))
            continue;
        const std::int64_t until =
            subscriptions.contains(id) ? subscriptions.at(id).at("Until").get<std::int64_t>() : 0;
        products.push_back({row.ID, sold.at(id).at("Price"), id, until});
    }
    return products;
}

} // namespace

void PaymentProvider::GetProducts(Callback<const Products*> onAnswer) {
    _requests.Start(Ask(
        "products",
        Json::object(),
        [onAnswer](const Json& reply) {
            std::optional<Products> products;
            try {
                products = ReadProducts(reply);
            } catch (const Json::exception&) { // of another type, or missing
            }
            // Outside the try block, so that an exception from the callback isn't mistaken for a
            // bad reply.
            onAnswer(products ? &*products : nullptr);
        },
        [onAnswer](const Json*) { onAnswer(nullptr); }));
}

void PaymentProvider::Purchase(Question question) {
    _questions.push_back(std::move(question));
    // Behind another question this one stays silent; Answer raises the event when it moves up.
    // With two purchases in a row, the second is announced only once the first is answered.
    if (_questions.size() == 1)
        onQuestion.Raise();
}

void PaymentProvider::Answer(bool isAccepted) {
    // The queue must not be empty.
    const Question question = std::move(_questions.front());
    _questions.pop_front();
    onQuestion.Raise();
    const std::string key = question.Key;
    if (!isAccepted) {
        onFailed.Raise(key, PurchaseFailureReason::UserCancelled, "");
        return;
    }
    // While the key is in here, Deliver doesn't name it. Otherwise the server might get Deliver
    // before the purchase and refuse the key for good.
    _underWay.insert(key);
    _requests.Start(Ask(
        "buy",
        {{"Key", key}, {"Product", question.Product.storeSpecificId}},
        [=, this](const Json& reply) {
            _underWay.erase(key);
            Tell(key, reply.value("Payment", Json()));
        },
        [=, this](const Json*) {
            _underWay.erase(key);
            // No End here: the payment may have gone through, so the key stays open and a later
            // Deliver can settle it.
            onFailed.Raise(key, PurchaseFailureReason::Unknown, "");
        }));
}

// Reads all fields before raising anything, so exceptions of listeners don't end up in the catch.
// A payment marked Paid but lacking its product or id loses its state and is reported as Unknown.
void PaymentProvider::Tell(const std::string& key, const Json& payment) {
    std::string state;
    Payment paid;
    paid.Key = key;
    try {
        state = payment.at("State");
        if (state == "Paid") {
            paid.ProductId = payment.at("Product");
            paid.TransactionId = payment.at("Id");
            paid.SubscribedUntil = payment.value("Until", std::int64_t{0});
        } else {
            paid.TransactionId = payment.value("Id", ""); // none if it never reached the store
        }
    } catch (const Json::exception&) { // of another type, or missing
        state.clear();
    }
    if (state == "Paid") {
        onPaid.Raise(paid);
    } else if (state == "Waiting") {
        onDeferred.Raise(key);
    } else if (state == "Refused") {
        // A refusal raises onFailed and then onOver. Waiting and Unknown don't end the key, since
        // more may follow.
        onFailed.Raise(key, PurchaseFailureReason::PaymentDeclined, paid.TransactionId);
        End(key);
    } else if (state == "Closed") {
        End(key);
    } else {
        onFailed.Raise(key, PurchaseFailureReason::Unknown, "");
    }
}

void PaymentProvider::End(const std::string& key) {
    // Recorded before the event, so that a listener calling Deliver doesn't get this payment told
    // again.
    _over.insert(key);
    onOver.Raise(key);
}

bool PaymentProvider::IsAskedFor(const std::string& key) const {
    return _underWay.contains(key) || std::ranges::find(_questions, key, &Question::Key) != _questions.end();
}

void PaymentProvider::Deliver(std::set<std::string> keys) {
    std::erase_if(keys, [this](const std::string& key) { return IsAskedFor(key); });
    _requests.Start(Ask(
        "deliver",
        {{"Keys", keys}},
        [this](const Json& reply) {
            // Needs a name of its own: items() only refers to the object, and a temporary would be
            // gone during the loop.
            const Json payments = reply.value("Payments", Json::object());
            for (const auto& [key, payment] : payments.items()) {
                // Checked again because a key may have been asked for or finished while the reply
                // was on its way.
                if (!IsAskedFor(key) && !_over.contains(key))
                    Tell(key, payment);
            }
        },
        [](const Json*) {}));
}

// The key is over only when the server has confirmed it. A failure is ignored, as the payment
// stays open and comes back with the next Deliver.
void PaymentProvider::Close(const std::string& key) {
    _requests.Start(Ask(
        "close", {{"Key", key}}, [this, key](const Json&) { End(key); }, [](const Json*) {}));
}
