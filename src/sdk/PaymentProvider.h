#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"

#include <nlohmann/json_fwd.hpp>

#include <deque>
#include <set>
#include <string>
#include <vector>

// Why a payment has failed. Unknown: the store doesn't answer, and may have charged the player all the same.
ENUM(PurchaseFailureReason, Unknown, UserCancelled, PaymentDeclined)

// A product as the store offers it to this player.
struct StoreProduct {
    std::string id; // of its row in the catalogue
    std::string localizedPriceString;
    std::string storeSpecificId{};
    std::int64_t subscribedUntil = 0; // milliseconds since 1970; 0 if this player never was
};

struct Payment {
    std::string Key;       // that the game has chosen
    std::string ProductId; // in the store
    std::string TransactionId;
    std::int64_t SubscribedUntil = 0; // milliseconds since 1970; 0 if it is no subscription
};

// The store that takes the player's money, which on a phone belongs to the phone. On a desktop the game
// itself shows its payment sheet, and the development server keeps what was paid. Nobody is charged twice by
// the same key. A payment is told again, at each Deliver, until it is closed.
class PaymentProvider : public SimpleSingleton<PaymentProvider> {
public:
    // What the store has by now; null if it doesn't answer.
    using Products = std::vector<StoreProduct>;
    void GetProducts(Callback<const Products*> onAnswer);

    // Asks the player to pay. Payments wait for the sheet in their order.
    struct Question {
        std::string Key;
        StoreProduct Product;
    };
    void Purchase(Question question);
    // Tells all payments that are still open, and what has become of these. One of them that never reached
    // the store is refused, then and for ever. Those that the player is just asked for are left alone.
    void Deliver(std::set<std::string> keys);
    void Close(const std::string& key); // what was paid for has been granted

    engine::Event<const Payment&> onPaid;
    engine::Event<const std::string& /*key*/> onDeferred; // somebody else decides, maybe in some days
    // Without a transaction if the store has none of it.
    engine::Event<const std::string& /*key*/, PurchaseFailureReason, const std::string& /*transactionId*/>
        onFailed;
    engine::Event<const std::string& /*key*/> onOver; // refused or closed: nothing more will come of it

    // For the sheet.
    engine::Event<> onQuestion; // there is another, or none any more
    const Question* CurrentQuestion() const { return _questions.empty() ? nullptr : &_questions.front(); }
    void Answer(bool isAccepted);

private:
    void Tell(const std::string& key, const nlohmann::ordered_json& payment);
    void End(const std::string& key);
    bool IsAskedFor(const std::string& key) const;

    std::deque<Question> _questions;
    std::set<std::string> _underWay; // accepted, and not answered by the store
    std::set<std::string> _over;     // in this run. A reply that was on its way may still call them paid
    engine::StepHost _requests;
};
