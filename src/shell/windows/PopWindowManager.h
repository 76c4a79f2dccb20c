#pragma once
#include "framework/TemplateSingleton.h"

#include <string>

// The layer of windows and tips above all scenes. What it makes outlives the scene: a window made here
// destroys its node when it hides (PopUpControler::Leave), or it stays for ever.
//
//   if (engine::Node* view = PopWindowManager::Instance()->TryPopWindow("Map/DailyBonus"))
//       view->Get<DailyBonusPopView>()->Open();
class PopWindowManager : public TemplateSingleton<PopWindowManager> {
    COMPONENT(PopWindowManager, TemplateSingleton<PopWindowManager>)
public:
    static void Init();

    // A new view; null if there is no such template. A window stays hidden until its turn comes.
    engine::Node* TryPopWindow(const std::string& path) { return PopWindow(path, *PopWindowParent); }
    engine::Node* TryPopTipWindow(const std::string& path) { return PopWindow(path, *PopTipParent); }

private:
    static engine::Node* PopWindow(const std::string& path, engine::Node& parent);

    engine::Ref<engine::Node> PopWindowParent, PopTipParent; // tips are above windows
};
