#pragma once
#include "server/Routes.h"

namespace server {

// Stands in for the stores of the phones, where play money pays. It knows its customers by their devices, and
// keeps what they have paid for in purchases.json. Each payment has a key that the game has chosen: asked
// again by the same key, the store never charges twice. docs/server.md tells how testers decide about them.

void ListProducts(State& state, const httplib::Request& request, httplib::Response& response);
void BuyProduct(State& state, const httplib::Request& request, httplib::Response& response);
// All payments that are still open, and what has become of those that the game asks for. It will never be
// charged for one that hasn't come here so far.
void DeliverPurchases(State& state, const httplib::Request& request, httplib::Response& response);
void ClosePurchase(State& state, const httplib::Request& request, httplib::Response& response);

} // namespace server
