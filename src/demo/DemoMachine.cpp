#include "demo/DemoMachine.h"

#include "demo/DemoAmount.h"
#include "demo/DemoBonus.h"
#include "demo/DemoGift.h"
#include "demo/DemoLamps.h"
#include "demo/DemoReel.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/widgets/Toggle.h"
#include "framework/TovrelEventManager.h"

using namespace engine;

COMPONENT_TYPE(
    DemoMachine,
    FIELD(_reels),
    FIELD(_lines),
    FIELD(_spinButton),
    FIELD(_spinAnimator),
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

// The first one opens the bonus.
constexpr std::array<int, 3> kLines[] = {{0, 0, 0}, {1, 1, 1}, {-1, -1, -1}, {1, 0, -1}, {-1, 0, 1}};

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
    TovrelEventManager::instance().AddListener(this, &DemoMachine::OnGift);

    Status& status = World::Current().status;
    status.Add(this, "credits", [this] { return _credits->Value(); });
    status.Add(this, "bet", [this] { return _bet; });
    status.Add(this, "win", [this] { return _win->Value(); });
    status.Add(this, "windows", [this] {
        return _bonus->GetNode().IsActive() ? std::vector<std::string>{"Bonus"} : std::vector<std::string>();
    });
    status.Add(this, "round", [this] { return _spinButton->interactable ? "ready" : "running"; });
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

void DemoMachine::OnGift(const DemoGiftTaken& gift) {
    Start(Pay(gift.credits, gift.from));
}

Step DemoMachine::PlayRound() {
    SetReady(false);
    if (_credits->Value() < _bet)
        _credits->CountTo(_firstCredits, 0);
    _credits->CountTo(_credits->Value() - _bet, 0.2f);
    _win->CountTo(0, 0);
    co_await RollReels();

    const int win = ShowWins();
    if (win > 0)
        co_await Pay(win, &_win->GetNode());
    const int prize = PayOf(kLines[0]) > 0 ? _bonusPay * _bet : 0;
    if (prize > 0) {
        co_await _bonus->Show(prize);
        co_await Pay(prize, &GetNode());
    }
    EndWins();

    SetReady(true);
    TovrelEventManager::instance().Raise(DemoRoundEnded{win + prize, prize > 0});
    co_await Seconds(kAutoSeconds);
    if (_auto->IsOn())
        _spinButton->Click();
}

Step DemoMachine::RollReels() {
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
    _lamps->SetPace(kIdleLamps);
}

Step DemoMachine::Pay(int credits, Ref<Node> from) {
    Ref<Node> firstCoin;
    StepHandle lastCoin;
    for (int i = 0; i < kCoins; ++i) {
        Node* coin = Instantiate("Demo/Coin.json", &GetNode());
        if (!coin)
            break;
        coin->SetWorldPosition(from->WorldPosition() + Vec2{static_cast<float>(i % 5 - 2) * 40, 0});
        if (i == 0)
            firstCoin = coin;
        lastCoin = Start(FlyCoin(coin, _purse->GetNode().WorldPosition()));
        co_await Seconds(0.03);
    }
    co_await Until([&firstCoin] { return !firstCoin; }); // it has landed
    _purse->Play();
    const StepHandle count = _credits->CountTo(_credits->Value() + credits, 0.5f);
    co_await Until([&] { return !lastCoin.IsRunning() && !count.IsRunning(); });
}

Step DemoMachine::FlyCoin(Ref<Node> coin, Vec2 to) {
    const Vec2 from = coin->WorldPosition();
    const Path arc = Path::Bezier({from, {from.x, from.y + 300}, to});
    co_await MoveAlong(coin, arc, kCoinSeconds, Ease::InQuad);
    coin->Destroy();
    co_await ScaleTo(&_purse->GetNode(), {1.15f, 1.15f, 1}, 0.04f);
    co_await ScaleTo(&_purse->GetNode(), {1, 1, 1}, 0.1f);
}

int DemoMachine::ShowWins() {
    int win = 0;
    for (std::size_t i = 0; i < std::size(kLines); ++i) {
        const int pay = PayOf(kLines[i]);
        if (pay == 0)
            continue;
        if (win == 0) {
            for (const auto& reel : _reels)
                reel->Dim();
        }
        win += pay;
        _lines[i]->SetActive(true);
        for (std::size_t reel = 0; reel < _reels.size(); ++reel)
            _reels[reel]->Light(kLines[i][reel]);
    }
    if (win > 0) {
        _lamps->SetPace(kWinLamps);
        _winSound->Play();
        _win->CountTo(win, 0.6f);
    }
    return win;
}

void DemoMachine::EndWins() {
    for (const auto& reel : _reels)
        reel->EndLights();
    for (const auto& line : _lines)
        line->SetActive(false);
    _lamps->SetPace(kIdleLamps);
}

void DemoMachine::SetReady(bool value) {
    _spinButton->interactable = value;
    _spinAnimator->SetBool("breathes", value);
}

int DemoMachine::PayOf(const Line& line) const {
    const std::string* same = nullptr;
    for (std::size_t i = 0; i < _reels.size(); ++i) {
        const std::string& symbol = _reels[i]->Symbol(line[i]);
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
        Image* picture = row ? row->GetBelow<Image>() : nullptr;
        DemoAmount* pays = row ? row->GetBelow<DemoAmount>() : nullptr;
        if (!picture || !pays)
            return; // a mistake in the template, which the log has named
        picture->sprite = "Images/Symbols/M1/" + _symbols[i];
        pays->CountTo(std::int64_t{_pays[i]} * _bet, 0);
    }
}
