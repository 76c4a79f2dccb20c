#include "demo/DemoMachine.h"

#include "demo/DemoAmount.h"
#include "demo/DemoBonus.h"
#include "demo/DemoLamps.h"
#include "demo/DemoReel.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Event.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/widgets/Toggle.h"

#include <cassert>

using namespace engine;

COMPONENT_TYPE(
    DemoMachine,
    FIELD(_reels),
    FIELD(_lines),
    FIELD(_spinButton),
    FIELD(_credits),
    FIELD(_win),
    FIELD(_purse),
    FIELD(_lamps),
    FIELD(_auto),
    FIELD(_music),
    FIELD(_reelSound),
    FIELD(_winSound),
    FIELD(_bonus),
    FIELD(_payTable),
    FIELD(_symbols),
    FIELD(_pays),
    FIELD(_bonusPay),
    FIELD(_bet),
    FIELD(_seed),
    OPERATION(OnSpin),
    OPERATION(OnAuto),
    OPERATION(OnMusic))

namespace {

// Rows on the first, second and third reel, counted from the middle; the first line opens the bonus.
constexpr int kLines[][3] = {{0, 0, 0}, {1, 1, 1}, {-1, -1, -1}, {1, 0, -1}, {-1, 0, 1}};

constexpr const char* kWild = "Wild";

// Changes a second.
constexpr float kIdleLamps = 1.5f, kSpinLamps = 12, kWinLamps = 6;

constexpr float kFirstReelSeconds = 0.8f, kNextReelSeconds = 0.18f;
constexpr double kAutoSeconds = 0.4; // between rounds that start by themselves
constexpr int kCoins = 12;
constexpr float kCoinSeconds = 0.6f;

} // namespace

void DemoMachine::OnCreate() {
    _draw.seed(_seed);
    _firstCredits = _credits->Value();
    ShowPayTable();
    SetReady(true);
}

void DemoMachine::OnSpin() {
    Start(PlayRound());
}

void DemoMachine::OnAuto(bool isOn) {
    if (isOn)
        _spinButton->Click();
}

void DemoMachine::OnMusic(bool isOn) {
    if (isOn)
        _music->Play();
    else
        _music->Stop();
}

Step DemoMachine::PlayRound() {
    SetReady(false);
    if (_credits->Value() < _bet)
        _credits->CountTo(_firstCredits, 0);
    _credits->CountTo(_credits->Value() - _bet, 0.2f);
    _win->CountTo(0, 0);
    _lamps->SetPace(kSpinLamps);
    _reelSound->Play();

    StepHandle last;
    float seconds = kFirstReelSeconds;
    for (const auto& reel : _reels) {
        const int stop = static_cast<int>(_draw() % reel->StopCount());
        last = reel->Start(reel->Roll(stop, seconds));
        seconds += kNextReelSeconds;
    }
    co_await Until([&last] { return !last.IsRunning(); });
    _reelSound->Stop();

    int win = 0;
    for (std::size_t line = 0; line < std::size(kLines); ++line)
        win += PayOf(line);
    const bool hasBonus = PayOf(0) > 0;
    _lamps->SetPace(win > 0 ? kWinLamps : kIdleLamps);
    if (win > 0) {
        for (const auto& reel : _reels)
            reel->Dim();
        for (std::size_t line = 0; line < std::size(kLines); ++line) {
            _lines[line]->SetActive(PayOf(line) > 0);
            for (std::size_t i = 0; i < _reels.size() && PayOf(line) > 0; ++i)
                _reels[i]->Light(kLines[line][i]);
        }
        _win->CountTo(win, 0.6f);
        _winSound->Play();
        co_await Pay(win, &_win->GetNode());
    }
    if (hasBonus) {
        const int prize = _bonusPay * _bet;
        co_await _bonus->Show(prize);
        co_await Pay(prize, &GetNode());
        win += prize;
    }
    for (const auto& reel : _reels)
        reel->EndLights();
    for (const auto& line : _lines)
        line->SetActive(false);
    _lamps->SetPace(kIdleLamps);
    SetReady(true);
    bus<DemoRoundEnded>.Raise({win, hasBonus});

    co_await Seconds(kAutoSeconds);
    if (_auto->IsOn())
        _spinButton->Click();
}

Step DemoMachine::Pay(int credits, Ref<Node> from) {
    StepHandle lastCoin;
    for (int i = 0; i < kCoins; ++i) {
        Node* coin = Instantiate("Demo/Coin.json", &GetNode());
        coin->SetWorldPosition(from->WorldPosition() + Vec2{static_cast<float>(i % 5 - 2) * 40, 0});
        lastCoin = Start(FlyCoin(coin, _purse->WorldPosition()));
        co_await Seconds(0.03);
    }
    co_await Seconds(kCoinSeconds - kCoins * 0.03); // until the first one lands
    _purse->Get<AudioSource>()->Play();
    const StepHandle count = _credits->CountTo(_credits->Value() + credits, 0.5f);
    co_await Until([&] { return !lastCoin.IsRunning() && !count.IsRunning(); });
}

Step DemoMachine::FlyCoin(Ref<Node> coin, Vec2 to) {
    const Vec2 from = coin->WorldPosition();
    const Path arc = Path::Bezier({from, {from.x, from.y + 300}, to});
    co_await MoveAlong(coin, arc, kCoinSeconds, Ease::InQuad);
    coin->Destroy();
    co_await ScaleTo(_purse, {1.15f, 1.15f, 1}, 0.04f);
    co_await ScaleTo(_purse, {1, 1, 1}, 0.1f);
}

void DemoMachine::SetReady(bool value) {
    _spinButton->interactable = value;
    _spinButton->GetNode().Get<Animator>()->SetBool("breathes", value);
}

int DemoMachine::PayOf(std::size_t line) const {
    const std::string* same = nullptr;
    for (std::size_t i = 0; i < _reels.size(); ++i) {
        const std::string& symbol = _reels[i]->Symbol(kLines[line][i]);
        if (symbol == kWild)
            continue;
        if (same && *same != symbol)
            return 0;
        same = &symbol;
    }
    const auto found = std::ranges::find(_symbols, same ? *same : kWild);
    return found == _symbols.end() ? 0 : _pays[found - _symbols.begin()] * _bet;
}

void DemoMachine::ShowPayTable() {
    for (std::size_t i = 0; i < _symbols.size(); ++i) {
        const Node* row = Instantiate("Demo/PayRow.json", &*_payTable); // its layout gives it its place
        row->GetBelow<Image>()->sprite = "Images/Symbols/M1/" + _symbols[i];
        row->GetBelow<DemoAmount>()->CountTo(_pays[i] * _bet, 0);
    }
}
