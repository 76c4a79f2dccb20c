#include "ui/windows/PopUpControler.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Graphic.h"
#include "engine/view/PictureLoad.h"
#include "engine/view/TouchTarget.h"
#include "framework/AnimatorBehaviour.h"
#include "ui/windows/UIManager.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(PopUpControler, FIELD(_comesByItself), OPERATION(Open), OPERATION(Close))
COMPONENT_TYPE(PopUpWithAnimaController, OPTIONAL(_popBehaviour))
COMPONENT_TYPE(YesOrNoPopUpControler, OPERATION(OnYesClick), OPERATION(OnNoClick))

namespace {

constexpr float kCome = 0.28f, kGo = 0.16f, kDark = 0.2f; // seconds
constexpr float kSmall = 0.8f;

constexpr int kWindowLayer = 10; // above it are tips, which lie in the order in which they are made

constexpr int kPopInEndKey = 1, kPopOutEndKey = 2;

int LayerOf(const Node& node) {
    return node.hasLayer || !node.Parent() ? node.layer : LayerOf(*node.Parent());
}

// While it lives, touches end at the node.
class Untouchable {
public:
    explicit Untouchable(Node& node)
        : _group(node.Get<TouchGroup>() ? node.Get<TouchGroup>() : node.Add<TouchGroup>()),
          _before(std::exchange(_group->takesTouches, false)) {}
    ~Untouchable() {
        if (_group)
            _group->takesTouches = _before;
    }
    Untouchable(const Untouchable&) = delete;
    Untouchable& operator=(const Untouchable&) = delete;

private:
    Ref<TouchGroup> _group;
    bool _before;
};

} // namespace

void PopUpControler::SetBackAction(Callback<> leave) {
    _info.Close = [leave = std::move(leave)](const Callback<bool>& end) {
        leave();
        end(false); // the window tells the queue itself, once the clip is over
    };
}

void PopUpControler::Apply(bool overLap) {
    FillInfo();
    WindowManager::Instance().ApplyToOpen(_info, overLap);
}

void PopUpControler::ApplyAbove() {
    FillInfo();
    WindowManager::Instance().OpenAbove(_info);
}

// Some windows belong to their scene, others outlive it: the tree doesn't tell which of them has come later.
void PopUpControler::FillInfo() {
    Node& node = GetNode();
    _info.Name = node.Name();
    _info.Layer = LayerOf(node);
    if (_info.Layer == kWindowLayer) {
        node.layer = kWindowLayer;
        node.hasLayer = true;
    }
    _info.Open = [this] {
        GetNode().layerPlace = _info.Place;
        Show();
    };
    _info.ForceToCloseImmediately = [this] {
        Hide();
        EndMotion();
    };
}

void PopUpControler::Close() {
    Hide();
    TellClosed();
}

void PopUpControler::Show() {
    Node& node = GetNode();
    const float dark = node.lingers ? _look.dark : 0; // it may be on its way out
    node.lingers = false;
    node.SetActive(true);
    if (_comesByItself)
        return ComeAtOnce();
    _motions.StopAll();
    _motion = _motions.Start(Come(dark));
}

void PopUpControler::ComeAtOnce() {
    _motions.StopAll();
    SetLook({});
}

void PopUpControler::Leave(bool isForGood) {
    Node& node = GetNode();
    const bool isSeen = node.IsActive();
    node.lingers = isSeen;
    node.SetActive(false);
    if (isForGood)
        UIManager::Instance().Forget(node);
    _motions.StopAll();
    _motion = _motions.Start(Go(isForGood));
    if (!isSeen)
        EndMotion();
}

// The dark comes at once, the window when all that it shows is ready.
Step PopUpControler::Come(float dark) {
    const auto fadeAt = [](float seconds) { return At(Ease::OutQuad, std::min(seconds / kDark, 1.0f)); };
    const World& world = World::Current();
    float waited = 0; // seconds
    if (world.screen.IsOpen()) {
        const Untouchable unseen(GetNode()); // or the second of two taps would press what is still to appear
        SetLook({1, 0, dark});
        co_await NextFrame(); // until then it is filled in
        for (ViewLoad view(GetNode()); !view.IsDone(); co_await NextFrame()) {
            waited += static_cast<float>(world.clock.Delta());
            SetLook({1, 0, std::lerp(dark, 1.0f, fadeAt(waited))});
        }
    }
    co_await Tween(kCome, Ease::Linear, [this, fadeAt, dark, waited](float share) {
        const float time = share * kCome;
        SetLook(
            {std::lerp(kSmall, 1.0f, At(Ease::OutBack, share)),
             fadeAt(time),
             std::lerp(dark, 1.0f, fadeAt(waited + time))});
    });
}

// The dark goes slowly at first: where one window follows another, the screen stays dark.
Step PopUpControler::Go(bool isForGood) {
    co_await Tween(kDark, Ease::Linear, [this, from = _look](float share) {
        const float way = At(Ease::InQuad, std::min(share * kDark / kGo, 1.0f));
        SetLook(
            {std::lerp(from.size, kSmall, way),
             from.alpha * (1 - way),
             from.dark * (1 - At(Ease::InQuad, share))});
    });
    GetNode().lingers = false;
    SetLook({});
    if (isForGood)
        GetNode().Destroy();
}

void PopUpControler::SetLook(const Look& look) {
    _look = look;
    if (Graphic* dark = GetNode().GetGraphic())
        dark->color.a = static_cast<std::uint8_t>(std::lround(255 * look.dark));
    for (Node* child : GetNode().Children())
        child->SetNudge({.scale = look.size, .alpha = look.alpha});
}

void PopUpWithAnimaController::OnStart() {
    if (!_popBehaviour)
        return;
    _popBehaviour->RegisteCallBack(kPopInEndKey, {this, &PopUpWithAnimaController::PopInEnd});
    _popBehaviour->RegisteCallBack(kPopOutEndKey, {this, &PopUpWithAnimaController::PopOutEnd});
}

void PopUpWithAnimaController::Show() {
    PopUpControler::Show();
    if (!_popBehaviour)
        return PopInEnd(kPopInEndKey);
    ComeAtOnce();
    _popBehaviour->SetTrigger("In", kPopInEndKey);
}

void PopUpWithAnimaController::Close() {
    if (_popBehaviour)
        _popBehaviour->SetTrigger("Out", kPopOutEndKey);
    else
        PopOutEnd(kPopOutEndKey);
}

void PopUpWithAnimaController::PopOutEnd(int) {
    TellClosed();
    Hide();
    if (_popBehaviour)
        EndMotion();
}

void YesOrNoPopUpControler::OnYesClick() {
    if (onYesClickCallback)
        onYesClickCallback();
    Close();
}

void YesOrNoPopUpControler::OnNoClick() {
    if (onNoClickCallback)
        onNoClickCallback();
    Close();
}
