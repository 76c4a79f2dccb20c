#pragma once
#include "engine/core/Component.h"
#include "engine/core/Enum.h"

#include <optional>

namespace engine {
class Text;
} // namespace engine

struct UserChouseUserDataEvent;
struct UserDataServerEvent;

ENUM(LoadingAppState, LinkToServer, FetchData, DownloadActivities, LoadScene)

// The loading screen: it asks for the time, takes newer content, starts the managers and goes on to the first
// scene. Whatever the network does, it gets there.
class StartLoading : public engine::Component {
    COMPONENT(StartLoading, engine::Component)
public:
    void OnStart() override;

private:
    engine::Step Load();
    engine::Step LogIn();
    void WaitForServer();
    bool HasServerAnswered() const;
    void OnLogin(const UserDataServerEvent& event);
    void OnChoice(const UserChouseUserDataEvent&);
    engine::Step BeatDots();
    void ChangeLoadingState(LoadingAppState state);
    void UpdateProgressText();

    engine::Ref<engine::Text> _loadingStateText;
    LoadingAppState _state = LoadingAppState::LinkToServer;
    int _suffixIndex = -1;
    std::optional<double> _serverDeadline; // in game time; none once it has answered
};
