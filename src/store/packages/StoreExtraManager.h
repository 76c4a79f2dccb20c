#pragma once
#include "engine/core/Node.h"
#include "framework/SimpleSingleton.h"

#include <map>
#include <string>
#include <vector>

// What running events add to the store's panel of packages: grounds, of which each visit shows the next, a
// panel, and views for single packages. An event registers them when it opens. They belong to this manager
// from then on: it keeps them while the store doesn't show them, and destroys them when the event takes them
// back.
class StoreExtraManager : public SimpleSingleton<StoreExtraManager> {
public:
    using Views = std::vector<engine::Ref<engine::Node>>;

    void RegisteActivityBackGround(engine::Node* background);
    void UnregisteActivityBackGround(engine::Node* background);
    void RegisteActivityExtraPanel(engine::Node* panel); // in place of the last one
    void UnregisteActivityExtraPanel();

    // By product. Registered twice, a view is still there once.
    void RegisteActivityExtraReward(const std::string& productId, const Views& views) {
        Registe(_activityExtraRewardNodes[productId], views);
    }
    void RegisteActivityButtonBuff(const std::string& productId, const Views& views) {
        Registe(_activityButtonBuffNodes[productId], views);
    }
    void RegisteActivityBuff(const std::string& productId, const Views& views) {
        Registe(_activityBuffNodes[productId], views);
    }
    void UnregisteActivityExtraReward(const std::string& productId, const Views& views) {
        Unregiste(_activityExtraRewardNodes[productId], views);
    }
    void UnregisteActivityButtonBuff(const std::string& productId, const Views& views) {
        Unregiste(_activityButtonBuffNodes[productId], views);
    }
    void UnregisteActivityBuff(const std::string& productId, const Views& views) {
        Unregiste(_activityBuffNodes[productId], views);
    }

    // For the store. Null if there is none.
    engine::Node* GetStoreBackGroundInTurns();
    engine::Node* GetStoreExtraPanel() const; // none while a discount is booked, which has its own
    const Views& GetActivityExtraRewardNodes(const std::string& productId) {
        return _activityExtraRewardNodes[productId];
    }
    const Views& GetActivityButtonBuffNodes(const std::string& productId) {
        return _activityButtonBuffNodes[productId];
    }
    const Views& GetActivityBuffNodes(const std::string& productId) { return _activityBuffNodes[productId]; }

    // The store lends the views a place: below a node that holds nothing else, which may be null.
    static void Show(const Views& views, engine::Node* place);
    static void TakeBack(engine::Node* place); // before the place is destroyed

private:
    static void Registe(Views& known, const Views& views);
    static void Unregiste(Views& known, const Views& views);

    Views _activityBackgrounds;
    std::size_t _activityBackGroundIndex = 0; // of the one to show next
    engine::Ref<engine::Node> _activityExtraPanel;
    std::map<std::string, Views> _activityExtraRewardNodes, _activityButtonBuffNodes, _activityBuffNodes;
};
