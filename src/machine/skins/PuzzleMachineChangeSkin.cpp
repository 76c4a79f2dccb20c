/*
 * Dresses a machine in the pictures and assets that its settings name, once the base class has set
 * up its own images. A place whose picture is unnamed or missing from the atlas is hidden, except
 * the border, which falls back to one of two stock sprites. The background is an asset rather than
 * a picture, and may carry a top bar and a bet and win display that replace the ordinary ones.
 */
#include "machine/skins/PuzzleMachineChangeSkin.h"

#include "assets/MachineViews.h"
#include "core/spin/BasicConfig.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "machine/presentation/MachineBar.h"
#include "machine/skins/WinBetExcange.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleMachineChangeSkin,
    FIELD(_machineBackground),
    FIELD(_machineAds),
    FIELD(_machineBorder),
    FIELD(_machineLight),
    FIELD(_lights),
    FIELD(_machineTopLine),
    FIELD(_machineBottomLine),
    FIELD(_defaultBorder),
    FIELD(_goldBorder),
    FIELD(ExtraReelParent))

namespace {

const BasicConfig& Settings() {
    return MachineController::Instance().BasicConfig();
}

std::string PathOf(const std::string& picture) {
    return "Images/Machines/" + picture;
}

// The empty name is ruled out first, because PathOf would turn it into the bare folder path.
bool Exists(const std::string& picture) {
    return !picture.empty() && World::Current().atlas.Exists(PathOf(picture));
}

// A machine without the picture leaves the place empty.
void ShowStretched(Image& image, const std::string& picture) {
    image.GetNode().SetActive(Exists(picture));
    image.sprite = PathOf(picture);
}

// Unlike ShowStretched, this gives the node the size of its picture. The active flag has just been
// set from Exists, so a missing picture is not measured.
void Show(Image& image, const std::string& picture) {
    ShowStretched(image, picture);
    if (image.GetNode().IsActiveSelf())
        image.SetNativeSize();
}

// Null when the settings name no asset, so a caller that uses the node has to check it.
Node* Add(const std::string& asset, Node* parent) {
    const std::string& machine = MachineController::Instance().Name();
    return asset.empty() ? nullptr : UIUtility::CreateMachineAsset(asset, machine, parent, true, false, true);
}

} // namespace

void PuzzleMachineChangeSkin::InitImages() {
    PuzzleMachine::InitImages();
    InitMachineBackgroundTemplate();
    InitMachineAds();
    InitMachineBorder();
    InitMachineLight();
    InitMachineTopBottomLine();
}

void PuzzleMachineChangeSkin::InitBackgroundTemplate() {
    Add(Settings().BackgroundPrefab, _backgroundParent);
}

void PuzzleMachineChangeSkin::InitMachineBackgroundTemplate() {
    Node* background = Add(Settings().MachineBackgroundPrefab, _machineBackground);
    if (!background)
        return;
    ExchangeWinBetBar(*background);
    if (Node* topBar = background->Find("Top"))
        ExchangeTopBar(*topBar);
}

void PuzzleMachineChangeSkin::ExchangeWinBetBar(const Node& background) {
    if (const auto* display = background.GetBelow<WinBetExcange>())
        _machineBar->GetNode().Get<::MachineBar>()->ExchangeDisplay(*display);
}

void PuzzleMachineChangeSkin::InitMachineAds() {
    Show(*_machineAds, Settings().MachineAds);
}

void PuzzleMachineChangeSkin::InitMachineBorder() {
    const std::string& own = Settings().MachineBorder;
    // No name gives the default border, a name found in the atlas gives that picture, and a name
    // that is not found gives the gold border.
    _machineBorder->sprite = own.empty() ? _defaultBorder : Exists(own) ? PathOf(own) : _goldBorder;
    // The first two numbers are added to width and height, so 20 and 10 turn 700 by 400 into 720
    // by 410. A shorter list is ignored. The growth builds on the current size, so a second call
    // would enlarge the border again.
    if (const std::vector<float>& growth = Settings().MachineBorderOffsets; growth.size() >= 2) {
        Node& border = _machineBorder->GetNode();
        border.SetSize(border.GetPlace().size + Vec2{growth[0], growth[1]});
    }
}

void PuzzleMachineChangeSkin::InitMachineLight() {
    const std::string& picture = Settings().MachineLight;
    for (const auto& light : _machineLight)
        Show(*light, picture);
    if (Exists(picture))
        _lights->alpha = 1;
}

void PuzzleMachineChangeSkin::InitMachineTopBottomLine() {
    // Without this setting the lines are left as they are, not hidden.
    if (!Settings().IsNeedTopBottomLine)
        return;
    ShowStretched(*_machineTopLine, Settings().MachineTopLine);
    ShowStretched(*_machineBottomLine, Settings().MachineBottomLine);
}
