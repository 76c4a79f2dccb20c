#pragma once
#include "engine/core/Component.h"

namespace engine {
class Animator;
class Text;
} // namespace engine

struct PiggyBankChangeEvent;
struct UserDataLoadEvent;

// The button that leads to the piggy banks.
class ShowPiggyBank : public engine::Component {
    COMPONENT(ShowPiggyBank, engine::Component)
public:
    void ShowPiggyBankUi();
};

// A pig into which coins fall when a spin fills the piggy banks. Once the first one is full it says so.
class PiggyBankCollectionEffect : public engine::Component {
    COMPONENT(PiggyBankCollectionEffect, engine::Component)
public:
    void OnStart() override;
    void OnEnable() override { UpdatePig(); }

private:
    void OnPiggyBankChange(const PiggyBankChangeEvent& event);
    void OnUserDataLoad(const UserDataLoadEvent&) { UpdatePig(); }
    void OnEffectEnd(const std::string& clip);
    void UpdatePig();

    engine::Ref<engine::Animator> EffectAnimator; // of the coins
    engine::Ref<engine::Animator> PigAnimator;
    engine::Ref<engine::Node> NotFull, FullObject;
    engine::Ref<engine::Text> _coinsText; // what is in it
};
