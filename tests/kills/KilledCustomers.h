#pragma once
#include "tests/kills/KilledGame.h"

struct IAPCatalogData;
struct IAPData;

// What purchases bring an account.
struct Gains {
    std::int64_t credits = 0, vipPoints = 0, payments = 0;
    std::int64_t stamps = 0; // worth of those in the book; the fourth turns them into a quarter in credits
    double dollars = 0;

    static Gains OfPlayer();
    Gains& Add(const Gains& other, int sign = 1);
};

// What may go wrong beside the game's death, as the server's settings.
constexpr const char* kMisfortunes[] = {
    "{}",
    R"({"payments": "refuse"})",
    R"({"payments": "wait"})",
    R"({"routes": {"/purchase/buy": {"status": 500, "times": 1}}})", // the store never hears of it
    R"({"routes": {"/purchase/buy": {"damaged": true, "times": 1}}})",
    R"({"routes": {"/purchase/buy": {"delay": 0.05, "times": 1}}})",
    R"({"routes": {"/purchase/deliver": {"damaged": true, "times": 1}}})",
    R"({"routes": {"/purchase/close": {"status": 500, "times": 1}}})",
    R"({"routes": {"/purchase/close": {"damaged": true, "times": 1}}})",
};
constexpr const char* kNoMisfortune = R"({"routes": null, "payments": "accept"})";

// Guests of the highest VIP level, who buy and play. The store's payments tell what they must have.
struct KilledCustomers : KilledGame {
    KilledCustomers();

    // --- what they do

    void LearnRules() const; // of the machine, or it would show them first
    void Enter(LivingGame& game) const;
    void Spin(LivingGame& game) const;
    void PlayToEnd(LivingGame& game) const; // until the round that was cut off has ended
    static void WaitForDeliveries(LivingGame& game);

    // --- what they must have

    void NotePurchases(LivingGame& game) const; // with the credits that the player is shown
    struct PaidProduct {
        std::string key;
        const IAPCatalogData& row;
        bool isClosed; // the game has said that it was granted
    };
    std::vector<PaidProduct> Payments() const;  // what the store has taken money for
    Gains Paid(bool isWaitingToo = true) const; // what that brings, with what was shown before
    Gains Gained() const;                       // by the guest, for whatever reason
    // Expects each of these payments to have been granted once. Returns the quarters of credits that the
    // guest has beside them and beside what he has earned.
    std::int64_t CompareWith(const Gains& paid, std::int64_t earned = 0) const;

    std::string ann, guest, machineName = "M56";
    Gains expected; // of the guest, without what the store was paid for
};
