#include "activities/props/PropsTestConsole.h"

#include "activities/props/rules/PropsActivity.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "engine/widgets/TextInput.h"
#include "framework/UIUtility.h"
#include "utility/NumberText.h"

COMPONENT_TYPE(
    PropsTestConsole,
    FIELD(_gameText),
    FIELD(_activityText),
    FIELD(_dataText),
    FIELD(_changeDataTable),
    FIELD(_inputParent),
    OPERATION(LoadData),
    OPERATION(PrintData),
    OPERATION(SaveData),
    OPERATION(ResetData),
    OPERATION(ResetInflation),
    OPERATION(OpenChangeDataTable),
    OPERATION(CloseChangeDataTable),
    OPERATION(SaveDataTable),
    OPERATION(AddPropA),
    OPERATION(AddPropC))

namespace {

constexpr std::uint16_t kPropSeconds = 240;

} // namespace

void PropsTestConsole::Show() {
    Base::Show();
    for (const Value& value : Values()) {
        engine::Node* line = UIUtility::CreateObj("Props/ConsoleField", _inputParent);
        line->GetBelow<engine::Text>()->text = value.name;
        _inputs.emplace_back(line->GetBelow<engine::TextInput>());
    }
    LoadData();
}

void PropsTestConsole::OnFrame() {
    _activityText->text = Event() ? Event()->TestCounters() : "";
}

std::vector<PropsTestConsole::Value> PropsTestConsole::Values() {
    PropsUserData& data = Data();
    std::vector<Value> values{
        {"NeedTutorial", &data.NeedTutorial},
        {"PurchasedPropA", &data.PurchasedPropA},
        {"PurchasedPropB", &data.PurchasedPropB},
        {"PurchasedPropC", &data.PurchasedPropC},
        {"MissionState", &data.MissionState},
        {"Level", &data.Level},
        {"MissionType", &data.MissionType},
        {"InflationIndex", &data.InflationIndex},
        {"DiceProgressPermill", &data.DiceProgressPermill},
        {"MissionValue", &data.MissionValue},
        {"DiceNum", &data.DiceNum},
        {"PropAValue", &data.PropAValue},
        {"PropBValue", &data.PropBValue},
        {"PropCValue", &data.PropCValue},
        {"FinalPrize", &data.FinalPrize}};
    std::ranges::move(OwnValues(), std::back_inserter(values));
    return values;
}

void PropsTestConsole::LoadData() {
    if (!Event())
        return;
    ReadRecord();
    PrintData();
}

void PropsTestConsole::PrintData() {
    _dataText->text = DataText();
}

void PropsTestConsole::SaveData() {
    if (!Event())
        return;
    WriteRecord();
    LoadData(); // as the event has put it right
}

void PropsTestConsole::ResetData() {
    ClearData();
    SaveData();
}

void PropsTestConsole::ResetInflation() {
    if (Event())
        RecomputePrize();
    LoadData();
}

void PropsTestConsole::OpenChangeDataTable() {
    _changeDataTable->SetActive(true);
    const std::vector<Value> values = Values();
    for (std::size_t i = 0; i < values.size(); ++i)
        std::visit([&](const auto* at) { _inputs[i]->SetValue(std::to_string(*at)); }, values[i].at);
}

void PropsTestConsole::CloseChangeDataTable() {
    _changeDataTable->SetActive(false);
}

void PropsTestConsole::SaveDataTable() {
    const std::vector<Value> values = Values();
    for (std::size_t i = 0; i < values.size(); ++i) {
        const auto number = NumberText::Read<std::uint64_t>(_inputs[i]->Value());
        if (!number)
            continue;
        std::visit(
            [&]<class T>(T* at) {
                if constexpr (std::is_same_v<T, bool>)
                    *at = *number == 1;
                else
                    *at = static_cast<T>(*number);
            },
            values[i].at);
    }
    SaveData();
}

void PropsTestConsole::AddPropA() {
    Data().UnUsedPropAs.push_back(kPropSeconds);
    SaveData();
}

void PropsTestConsole::AddPropC() {
    Data().UnUsedPropCs.push_back(kPropSeconds);
    SaveData();
}
