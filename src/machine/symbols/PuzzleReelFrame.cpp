/*
 * Fits the frame around the reels to the machine's settings: Init dresses the pictures of the
 * template, adds the optional assets that the settings name, and starts the reels. An empty name
 * hides a picture or skips an asset, and a list with too few numbers leaves the template's place
 * alone. Reels are placed before the decorations, which ask them for row positions. The Show
 * methods later toggle what Init has kept, and do nothing where an asset was left out.
 */
#include "machine/symbols/PuzzleReelFrame.h"

#include "assets/MachineViews.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/PuzzleUtility.h"
#include "machine/collecting/SliderControllerBase.h"
#include "machine/presentation/JackpotCheckBehaviour.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/ReelBgControllerBase.h"
#include "machine/symbols/PuzzleMultiLineBack.h"
#include "machine/symbols/PuzzleMultiLineFrame.h"
#include "machine/symbols/PuzzleReelBackGroup.h"
#include "utility/StringParsing.h"

#include <cassert>
#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    PuzzleReelFrame,
    FIELD(_reelList),
    FIELD(_reelBacks),
    FIELD(_reelBackFrames),
    FIELD(_backParent),
    FIELD(_specialReelBackParent),
    FIELD(_backgroundDecorate),
    FIELD(_payLine),
    FIELD(_highLight),
    FIELD(_upperBorder),
    FIELD(_topBoard),
    FIELD(_multiLineBack))

namespace {

using Setting = const std::string BasicSceneConfig::*;

// A row ties a node name to two settings, held as pointers to members. So the table can be
// constant, and InitReelShadow reads the strings with basic.* once the machine is known.
struct ShadowData {
    const char* place; // pictures below a node of this name; frames may lack it
    Setting picture, property;
    enum { Plain, ForEachReel, Simple } kind; // simple ones keep the size of their picture
};
constexpr Setting kUp = &BasicSceneConfig::ReelShadowUpProperty;
constexpr Setting kDown = &BasicSceneConfig::ReelShadowDownProperty;
constexpr ShadowData kShadows[] = {
    {"SingleReelShadowUp", &BasicSceneConfig::SingleReelShadowUp, kUp, ShadowData::Plain},
    {"ReelShadowUp", &BasicSceneConfig::ReelShadowUp, kUp, ShadowData::ForEachReel},
    {"SingleReelShadowDown", &BasicSceneConfig::SingleReelShadowDown, kDown, ShadowData::Plain},
    {"ReelShadowDown", &BasicSceneConfig::ReelShadowDown, kDown, ShadowData::ForEachReel},
    {"ReelShadowUpSimple", &BasicSceneConfig::ReelShadowUpSimple, kUp, ShadowData::Simple},
    {"SingleReelShadowUpSimple", &BasicSceneConfig::SingleReelShadowUpSimple, kUp, ShadowData::Simple},
    {"SingleReelShadowDownSimple", &BasicSceneConfig::SingleReelShadowDownSimple, kDown, ShadowData::Simple},
    {"MirrorReelShadowUpSimple", &BasicSceneConfig::MirrorReelShadowUpSimple, kUp, ShadowData::Simple},
};

// Hidden if the machine names none.
void Dress(Image& image, const std::string& picture) {
    // An empty name still leaves the bare folder as the sprite, but on a node that is switched
    // off.
    image.GetNode().SetActive(!picture.empty());
    image.sprite = "Images/Machines/" + picture;
}

// The offset is added to the present position, so a second call would shift the node again.
void Move(Node& node, const std::vector<float>& offset) {
    if (offset.size() >= 2)
        node.SetPosition(node.GetPlace().position + Vec3{offset[0], offset[1], 0});
}

// Red, green, blue and alpha from 0 to 1, then, if wanted, the height, a factor for the width, and the height
// above the middle.
void ApplyProperty(Image& shadow, const std::string& property) {
    if (property.empty())
        return;
    std::vector<float> values;
    // A part that isn't a number counts as 0 and the others keep their positions: "1;x;0;0.5"
    // gives red 255, green 0, blue 0 and alpha 128.
    for (const std::string& value : StringUtility::Split(property, ';'))
        values.push_back(StringUtility::ParseTo<float>(value).value_or(0));
    if (values.size() < 4)
        return;
    const auto part = [&](int i) { return static_cast<std::uint8_t>(std::lround(255 * values[i])); };
    shadow.color = {part(0), part(1), part(2), part(3)};
    Node::Place place = shadow.GetNode().GetPlace();
    // The height replaces the old one while the width is multiplied: with "0;0;0;1;40;0.5" a
    // shadow 300 wide becomes 150 wide and 40 high.
    if (values.size() > 4)
        place.size.y = values[4];
    if (values.size() > 5)
        place.size.x *= values[5];
    if (values.size() > 6)
        place.position.y = values[6];
    shadow.GetNode().SetPlace(place);
}

} // namespace

const BasicConfig& PuzzleReelFrame::Settings() {
    return MachineController::Instance().BasicConfig();
}

Node* PuzzleReelFrame::Add(const std::string& asset, Node* parent) {
    const std::string& machine = MachineController::Instance().Name();
    // Null for an empty name, so callers must check before they use the result.
    return asset.empty() ? nullptr : UIUtility::CreateMachineAsset(asset, machine, parent, true);
}

void PuzzleReelFrame::Init(PuzzleMachine& machine) {
    const BasicConfig& basic = Settings();
    // Reels and their settings are paired by index below, so both counts must agree.
    assert(std::ssize(_reelList) == basic.ReelCount && "the frame is one for another number of reels");
    InitReelTrans();
    InitUpperBorder();
    InitReelBack();
    InitReelBackFrame();
    InitPayLine();
    InitHighLight();
    InitReelShadow();
    InitBackgroundDecorate();
    // An empty name stands for a hidden score: _jackpots is then null, and ShowJackpot has no
    // effect.
    _jackpots = Add(basic.HideJackpotScore ? "" : basic.JackpotScore, _topBoard);
    if (_jackpots) {
        Move(*_jackpots, basic.JackpotPoolOffsets);
        _jackpots->Get<JackpotCheckBehaviour>()->Init();
    }
    _title = Add(basic.ReelFrameTopBoard, _topBoard);
    Move(GetNode(), basic.ReelFrameOffsets);

    const ReelConfig& reels = MachineController::Instance().MachineConfig().ReelConfig;
    for (int i = 0; const auto& reel : _reelList)
        reel->Init(machine, reels.GetSingleReel(i++));
    InitSpecialReelBackParent();
    if (basic.IsMultiLine)
        InitMultiLine();
    if (const Node* slider = Add(basic.CollectSlider, _topBoard)) {
        _collectSlider = slider->Get<SliderControllerBase>();
        _collectSlider->Init(machine);
    }
}

// Unless the machine says otherwise they stay where the template has them.
void PuzzleReelFrame::InitReelTrans() {
    const std::vector<float>& places = Settings().PuzzleReelPosition;
    // Two numbers for each reel: five reels need ten. A shorter list is ignored as a whole, so
    // reels never end up half moved.
    if (places.size() < 2 * _reelList.size())
        return;
    for (int i = 0; const auto& reel : _reelList) {
        const Vec2 place = PuzzleUtility::OfReel(places, i++);
        reel->GetNode().SetPosition({place.x, place.y, 0});
    }
}

// Some machines have their frame in front of the reels.
void PuzzleReelFrame::InitUpperBorder() {
    if (!Settings().IsNeedUpperBorder)
        return;
    for (const auto& frame : _reelBackFrames)
        frame->GetNode().SetParent(_upperBorder);
    for (const auto& piece : {_backgroundDecorate, _payLine})
        piece->SetParent(_upperBorder);
    // Moving the border shifts the frames, the decoration and the pay line as one, now that they
    // hang below it.
    Move(*_upperBorder, Settings().ReelBackFrameOffsets);
}

void PuzzleReelFrame::InitReelBack() {
    // Measured before the backs are dressed, since a sliced picture changes the height: from 400
    // to 500 gives a factor of 1.25. No backs, or a height of 0, leave the factor as it was and
    // avoid a division by zero.
    const float height = _reelBacks.empty() ? 0 : _reelBacks.front()->GetNode().Size().y;
    for (const auto& back : _reelBacks)
        DressBack(*back, Settings().ReelSkin);
    if (height != 0)
        _reelBackHeightFactor = _reelBacks.front()->GetNode().Size().y / height;
    AddReelBackGroup(Settings().ThemeReelBackGroup, _backParent);
}

void PuzzleReelFrame::InitReelBackFrame() {
    for (const auto& frame : _reelBackFrames)
        DressBack(*frame, Settings().ReelSkinFrame);
}

// Pictures fit the place that the template has for them; sliced ones have a height of their own.
void PuzzleReelFrame::DressBack(Image& image, const std::string& picture) {
    Dress(image, picture);
    if (!Settings().IsReelBackSlice || picture.empty())
        return;
    // SetNativeSize changes both sides, so the width is kept here and put back; only the height
    // follows the picture.
    const float width = image.GetNode().Size().x;
    image.SetNativeSize();
    image.GetNode().SetSize({width, image.GetNode().Size().y});
}

void PuzzleReelFrame::AddReelBackGroup(const std::string& asset, Node* parent) {
    if (const Node* group = Add(asset, parent))
        _reelBackGroup = group->Get<PuzzleReelBackGroup>();
}

// Decorations of single reels, behind their symbols.
void PuzzleReelFrame::InitSpecialReelBackParent() {
    const std::string& name = Settings().SpecialReelBackReelBg;
    if (name.empty())
        return;
    for (const auto& reel : _reelList) {
        Node* back = Add("Effect/Prefab/" + name, _specialReelBackParent);
        // Each reel asks for the same asset, so if it is lacking once, the rest needn't be tried.
        if (!back)
            return;
        // The place is asked for in the space of the parent, because the decoration hangs there
        // and not below the reel.
        back->SetLocalPosition(reel->GetRowPosition(0, *_specialReelBackParent));
        reel->AddDecoration(*back->Get<ReelBgControllerBase>());
    }
}

// Five reels have too many lines to point at; they are drawn when they win.
void PuzzleReelFrame::InitPayLine() {
    const BasicConfig& basic = Settings();
    std::vector<Image*> pictures;
    _payLine->GetAllBelow(pictures);
    for (Image* picture : pictures)
        Dress(*picture, basic.ReelCount == 5 ? "" : basic.PayLine);
    Node::Place place = _payLine->GetPlace();
    if (const std::vector<float>& rect = basic.PayLineRectPos; rect.size() >= 4) { // left, y, right, height
        // Left and right are distances from the middle with a minus sign: -200 and -300 give x 50
        // and width 500, which reaches from -200 to 300.
        place.position = {(rect[0] - rect[2]) / 2, rect[1], 0};
        place.size = {-rect[0] - rect[2], rect[3]};
    }
    // Read after the rect, so these two win over its x and width; y and height stay. Both lists
    // change a copy of the place, which SetPlace then writes back.
    if (const std::vector<float>& width = basic.PaylineWidth; width.size() >= 2) { // x, width
        place.position.x = width[0];
        place.size.x = width[1];
    }
    _payLine->SetPlace(place);
    // 0 means no layer of its own; negative layers count here.
    _payLine->hasLayer = basic.PayLineCanvasSortingLayer != 0;
    _payLine->layer = basic.PayLineCanvasSortingLayer;
}

void PuzzleReelFrame::InitHighLight() {
    const BasicConfig& basic = Settings();
    Dress(*_highLight, basic.HighLight);
    if (const std::vector<float>& place = basic.HighLightLocalPos; place.size() >= 2)
        _highLight->GetNode().SetLocalPosition({place[0], place[1]});
    // Whatever the setting's name says, these are a width and a height, not factors.
    if (const std::vector<float>& size = basic.HighLightLocalScale; size.size() >= 2)
        _highLight->GetNode().SetSize({size[0], size[1]});
}

void PuzzleReelFrame::InitReelShadow() {
    const BasicConfig& basic = Settings();
    for (const ShadowData& shadow : kShadows) {
        std::vector<Image*> pictures;
        // A frame without this node leaves pictures empty, and the row is passed over.
        if (const Node* place = GetNode().FindDeep(shadow.place))
            place->GetAllBelow(pictures);
        for (Image* picture : pictures) {
            // NoReelShadow takes away only the ForEachReel rows; the others still follow their own
            // settings.
            const bool isHidden = basic.NoReelShadow && shadow.kind == ShadowData::ForEachReel;
            Dress(*picture, isHidden ? "" : basic.*shadow.picture);
            ApplyProperty(*picture, basic.*shadow.property);
            // It has to follow ApplyProperty: the native size replaces the height and width set
            // there, while color and position remain. Hidden ones have no picture to take a size
            // from.
            if (shadow.kind == ShadowData::Simple && picture->GetNode().IsActiveSelf())
                picture->SetNativeSize();
        }
    }
    if (Node* mirrored = GetNode().FindDeep("MirrorReelShadowUpSimple")) {
        // Unlike the pay line, this one gets a layer only for orders above 0.
        mirrored->hasLayer = basic.MirrorReelShadowUpSortOrder > 0;
        mirrored->layer = basic.MirrorReelShadowUpSortOrder;
    }
}

void PuzzleReelFrame::InitBackgroundDecorate() {
    const BasicConfig& basic = Settings();
    Image& picture = *_backgroundDecorate->Get<Image>();
    // A picture goes before a prefab. Only the image is disabled, not its node, or the prefab that
    // is added below would be hidden with it.
    picture.SetEnabled(!basic.BackgroundDecorate.empty());
    if (picture.IsEnabled()) {
        picture.sprite = "Images/Machines/" + basic.BackgroundDecorate;
        picture.SetNativeSize();
    } else {
        Add(basic.BackgroundDecoratePrefab, _backgroundDecorate);
    }
    Move(*_backgroundDecorate, basic.BackgroudDecorateOffsets);
}

void PuzzleReelFrame::InitMultiLine() {
    // The machine's own drawer takes the place of the template's; without one, the template's
    // stays. Either needs the reels before it can draw a line.
    if (const Node* own = Add(Settings().MultiLineBackAsset, _backParent))
        _multiLineBack = own->Get<PuzzleMultiLineBack>();
    _multiLineBack->Init(_reelList);
    // The first line's pointer is in the frame itself, so the pay line is handed on for it.
    if (const Node* frame = Add(Settings().MultiFrameAsset, &GetNode()))
        frame->Get<PuzzleMultiLineFrame>()->Init(*_payLine);
}

void PuzzleReelFrame::ShowJackpot(bool isShown) {
    if (_jackpots)
        _jackpots->SetActive(isShown);
}

void PuzzleReelFrame::ShowTitle(bool isShown) {
    if (_title)
        _title->SetActive(isShown);
}

// Despite its name it returns nothing: it sets the flag on all reels alike.
void PuzzleReelFrame::GetDynamicEffectEnd(bool isOver) {
    for (const auto& reel : _reelList)
        reel->IsDynamicEffectEnd = isOver;
}

PuzzleMultiLineBack* PuzzleReelFrame::MultiLineBack() const {
    // Without IsMultiLine, Init never gave the drawer its reels, so callers get null and must
    // check for it.
    return Settings().IsMultiLine ? _multiLineBack.Get() : nullptr;
}
