#pragma once
#include "activities/props/PropsPopWindow.h"
#include "activities/rules/ActivityManager.h"

#include <variant>

namespace engine {
class Text;
class TextInput;
} // namespace engine

struct PropsUserData;

// Lets testers see and change an event's record. They change a copy, which counts once it is saved.
class PropsTestConsole : public PropsPopWindow {
    COMPONENT(PropsTestConsole, PropsPopWindow)
public:
    void Show() override;
    void OnFrame() override;

    void LoadData();
    void PrintData();
    void SaveData();
    void ResetData();
    void ResetInflation();
    void OpenChangeDataTable();
    void CloseChangeDataTable();
    void SaveDataTable(); // what reads as a number; too large ones are cut
    void AddPropA();      // four minutes each
    void AddPropC();

protected:
    struct Value {
        std::string name;
        std::variant<bool*, std::uint8_t*, std::uint16_t*, std::int32_t*, std::uint32_t*, std::uint64_t*> at;
    };
    virtual const PropsActivity* Event() const = 0; // null if another one is open
    virtual PropsUserData& Data() = 0;              // the copy
    virtual std::vector<Value> OwnValues() = 0;     // beside those that both events have
    virtual std::string DataText() const = 0;
    virtual void ReadRecord() = 0; // into the copy
    virtual void WriteRecord() = 0;
    virtual void ClearData() = 0;
    virtual void RecomputePrize() = 0; // of the record

    engine::Ref<engine::Text> _gameText;

private:
    std::vector<Value> Values();

    engine::Ref<engine::Text> _activityText, _dataText;
    engine::Ref<engine::Node> _changeDataTable, _inputParent;
    std::vector<engine::Ref<engine::TextInput>> _inputs; // by value
};

// For one of the events.
template <class Activity>
class PropsTestConsoleOf : public PropsTestConsole {
protected:
    const PropsActivity* Event() const override { return ActivityManager::Opened<Activity>(); }
    PropsUserData& Data() override { return _data; }
    std::string DataText() const override { return _data.ToString(); }
    void ReadRecord() override { _data = ActivityManager::Opened<Activity>()->UserData(); }
    void WriteRecord() override { ActivityManager::Opened<Activity>()->ReplaceUserData(_data); }
    void ClearData() override { _data = {}; }
    void RecomputePrize() override { ActivityManager::Opened<Activity>()->TestResetInflation(); }

    std::decay_t<decltype(ActivityManager::Opened<Activity>()->UserData())> _data;
};
