#pragma once
#include "server/GameRequest.h"

namespace server {

// Stands in for the stores of the phones, where play money pays. It knows its customers by their devices, and
// keeps what they have paid for in purchases.json. Each payment has a key that the game has chosen: asked
// again by the same key, the store never charges twice. docs/server.md tells how testers decide about them.

Json ListProducts(GameRequest& request);
Json BuyProduct(GameRequest& request);
// All payments that are still open, and what has become of those that the game asks for. It will never be
// charged for one that hasn't come here so far.
Json DeliverPurchases(GameRequest& request);
Json ClosePurchase(GameRequest& request);

} // namespace server
