#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
} // namespace engine

// A line of the tip that thanks for a purchase: something that has come with the credits.
class StoreTipsExtraGrid : public engine::Component {
    COMPONENT(StoreTipsExtraGrid, engine::Component)
public:
    // What is empty stays as the template has it.
    void
    SetGrid(const std::string& reward, const std::string& explanation = "", const std::string& icon = "");

    int priority = 0; // the highest comes first

protected:
    engine::Ref<engine::Text> rewardText, expainText;
    engine::Ref<engine::Image> iconImage;
};

// The lines of the latest purchase, in their order. Whoever adds something to a purchase adds a line while it
// is granted; the tip shows them as soon as it opens. The next purchase destroys them, unless the tip is
// still open.
class StoreTipsExtraGridContainer : public SimpleSingleton<StoreTipsExtraGridContainer> {
public:
    void AddGrid(StoreTipsExtraGrid* grid); // null is ignored
    void AddGrid(const std::string& reward, const std::string& explanation, const std::string& icon);
    void ClearGrids();

    const std::vector<engine::Ref<StoreTipsExtraGrid>>& Grids() const { return _storeTipsExtraGrids; }
    engine::Event<> onAddGrid;

private:
    std::vector<engine::Ref<StoreTipsExtraGrid>> _storeTipsExtraGrids;
};

// Shows them in the tip. Empty places fill the row as long as it has fewer lines.
class StoreTipExtraScrollView : public engine::Component {
    COMPONENT(StoreTipExtraScrollView, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override { RefreshScrollView(); }

private:
    void RefreshScrollView();

    engine::Ref<engine::Node> _content;
    std::vector<engine::Ref<engine::Node>> _emptyGrids;
};
