#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

#include <string>

namespace engine {
class Image;
class Text;
} // namespace engine

class JackpotMachineNewPanel;
class MachineFavouriteButton;
class MapMachineDownloader;
struct AllPopWindowsCloseEvent;
struct AskUnlockMachineEvent;
struct UserDataLoadEvent;
enum class MachineUnlockReason;
enum class MapMachineType;

// On a machine that an event opens: which event.
class UnlockReasonTag : public engine::Component {
    COMPONENT(UnlockReasonTag, engine::Component)
public:
    void Show(MachineUnlockReason reason); // shows nothing unless it is an event

private:
    engine::Ref<engine::Text> _text;
    engine::Ref<engine::Image> _image;
};

// The entry of a machine in the lobby. A tap enters the machine, downloads it first, or says what it waits
// for.
class MapMachineController : public engine::Component {
    COMPONENT(MapMachineController, engine::Component)
public:
    void Init(const std::string& machine, MapMachineType type, Callback<const std::string&> clickAction);

    virtual void ShowMachine() { HandleMachineUnlock(); } // it comes into view
    bool TryClickMapMachine();                            // as if the player had tapped it
    virtual void OnClick();

protected:
    const std::string& MachineName() const { return _machineName; }

private:
    void HandleMachineUnlock();
    void HandleUnlock();
    void RefreshUnlocked(); // what only open machines have
    engine::Step FallOpen();
    engine::Step Shake();
    void OnUserDataLoad(const UserDataLoadEvent&) { ShowMachine(); }
    void OnAllPopWindowsClose(const AllPopWindowsCloseEvent&) { ShowMachine(); }
    void OnAskUnlockMachine(const AskUnlockMachineEvent& event);

    engine::Ref<engine::Image> _picture, _label;
    engine::Ref<engine::Node> _lock, _padlock;
    engine::Ref<engine::Node> _vip;        // on machines for VIPs, until they are open
    engine::Ref<engine::Node> _lastPlayed; // on the one that was played last
    engine::Ref<UnlockReasonTag> _openedByActivitiesTag;
    engine::Ref<engine::Text> _lockText, _labelText;
    engine::Ref<JackpotMachineNewPanel> _jackpot;
    engine::Ref<MapMachineDownloader> _machineDownloader;
    engine::Ref<MachineFavouriteButton> _favourite;

    std::string _machineName;
    Callback<const std::string&> _clickAction;
    bool _unlock = false, _hasLabel = false;
    engine::StepHandle _shake, _fall;
};
