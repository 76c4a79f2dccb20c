#pragma once
#include "engine/core/Component.h"
#include "engine/core/Enum.h"

#include <optional>

namespace engine {
class Text;
} // namespace engine

struct UserChouseUserDataEvent;
struct UserDataServerEvent;
struct UserLoginAppleFailEvent;
struct UserLoginFBFailEvent;
enum class UserSocialState;

ENUM(LoadingAppState, LinkToServer, FetchData, DownloadActivities, LoadScene)

// The loading screen: it asks for the time, takes newer content, starts the managers and goes on to the first
// scene. A network that fails doesn't keep it; for new content that is slow the player decides.
class StartLoading : public engine::Component {
    COMPONENT(StartLoading, engine::Component)
public:
    void OnStart() override;

    // The answers to the tip that comes when content takes long.
    void OnContinueWaitActivityAssets();
    void OnSkipWaitActivityAssets() { _isSkipped = true; }

private:
    engine::Step Load();
    engine::Step LogIn();
    engine::Step WaitForActivitiesAssets();
    void WaitForServer(double seconds);
    bool HasServerAnswered() const;
    void OnLogin(const UserDataServerEvent& event);
    void OnChoice(const UserChouseUserDataEvent&);
    void LogInAgain(UserSocialState service);
    void OnFacebookRefused(const UserLoginFBFailEvent&) { _serverDeadline.reset(); }
    void OnAppleRefused(const UserLoginAppleFailEvent&) { _serverDeadline.reset(); }
    engine::Step BeatDots();
    void ChangeLoadingState(LoadingAppState state);
    void UpdateProgressText();

    engine::Ref<engine::Text> _loadingStateText;
    engine::Ref<engine::Node> _activityAssetsTimeoutTips;
    float _waitActivitiesAssetsTimeout = 10; // seconds
    double _waittedActivityAssetsTime = 0;   // since the player has last said to go on
    bool _isSkipped = false;
    LoadingAppState _state = LoadingAppState::LinkToServer;
    int _suffixIndex = -1;
    std::optional<double> _serverDeadline; // in game time; none once it has answered
};
