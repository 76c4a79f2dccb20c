#pragma once
#include "engine/core/Component.h"

#include <string>
#include <vector>

namespace engine {
class Image;
} // namespace engine

class BasicConfig;
class PuzzleMachine;
class PuzzleMultiLineBack;
class PuzzleReel;
class PuzzleReelBackGroup;
class SliderControllerBase;

// The reels of a machine in their frame, which wears what the machine's settings name. There is a template
// for each number of reels; a machine may bring one of its own, whose class can dress the backs in its own
// way.
class PuzzleReelFrame : public engine::Component {
    COMPONENT(PuzzleReelFrame, engine::Component)
public:
    void Init(PuzzleMachine& machine);

    const std::vector<engine::Ref<PuzzleReel>>& ReelList() const { return _reelList; }
    PuzzleMultiLineBack* MultiLineBack() const;                           // null on machines with one line
    PuzzleReelBackGroup* ReelBackGroup() const { return _reelBackGroup; } // null if no backs light up
    SliderControllerBase* GetCollectSlider() const { return _collectSlider; } // null if nothing is collected

    void ShowJackpot(bool isShown);
    void ShowTitle(bool isShown);          // what counts free spins takes its place
    void GetDynamicEffectEnd(bool isOver); // reels of some machines land only then
    // How much higher the backs of the machine are than those of the template.
    float ReelBackHeightFactor() const { return _reelBackHeightFactor; }

protected:
    virtual void InitReelBack();
    virtual void InitReelBackFrame();

    static const BasicConfig& Settings();
    // What a machine brings along; null if it names none.
    static engine::Node* Add(const std::string& asset, engine::Node* parent);
    // Hidden if the machine names no picture.
    static void DressBack(engine::Image& image, const std::string& picture);
    void AddReelBackGroup(const std::string& asset, engine::Node* parent);

    std::vector<engine::Ref<engine::Image>> _reelBacks; // one for each reel, or for several of them
    std::vector<engine::Ref<engine::Image>> _reelBackFrames;

private:
    void InitReelTrans();
    void InitUpperBorder();
    void InitSpecialReelBackParent();
    void InitPayLine();
    void InitHighLight();
    void InitReelShadow();
    void InitBackgroundDecorate();
    void InitMultiLine();

    std::vector<engine::Ref<PuzzleReel>> _reelList;
    engine::Ref<engine::Node> _backParent;            // of the backs, and of what a machine adds to them
    engine::Ref<engine::Node> _specialReelBackParent; // before the backs
    engine::Ref<engine::Node> _backgroundDecorate, _upperBorder;
    engine::Ref<engine::Node> _payLine; // pointers to the middle row
    engine::Ref<engine::Image> _highLight;
    engine::Ref<engine::Node> _topBoard; // where a machine hangs its name and its jackpots
    engine::Ref<PuzzleMultiLineBack> _multiLineBack;
    engine::Node *_title = nullptr, *_jackpots = nullptr; // null on machines without any
    SliderControllerBase* _collectSlider = nullptr;
    PuzzleReelBackGroup* _reelBackGroup = nullptr;
    float _reelBackHeightFactor = 1;
};
