#include "userdata/UserMachineDataJSON.h"

#include "userdata/ArchiveMembers.h"
#include "userdata/UserMachineData.h"

using namespace archive;

namespace {

constexpr const char* kColumns[] = {
    "Machine", "Seed", "SpinTimes", "SmallGameSpinTimes", "BetCollectCount", "ExtraSeed"};
constexpr const char* kCoins = "0"; // no bet: under this key are the coins that were collected

using Machines = UserMachineData::Machines;

Json CollectedAsJson(const MachineInfo& info) {
    Json collected{{kCoins, info.CollectCoins}};
    for (const auto& [bet, count] : info.BetCollectNumDict)
        collected[AsText::Write(bet)] = count;
    return collected;
}

MachineInfo ReadMachine(const Json& cells) {
    MachineInfo info;
    info.SpinCount = cells.value("SpinTimes", 0);
    info.SmallGameSpinCount = cells.value("SmallGameSpinTimes", 0);
    info.ExtraSeed = cells.value("ExtraSeed", 0u);
    const Json collected = cells.value("BetCollectCount", Json::object());
    for (const auto& [bet, count] : collected.items()) {
        if (bet == kCoins)
            info.CollectCoins = count;
        else
            info.BetCollectNumDict[AsText::Read<std::uint64_t>(bet)] = count;
    }
    return info;
}

// Columns may stand in another order, and rows may be shorter.
Machines ReadTable(const Json& table) {
    Machines machines;
    for (std::size_t row = 1; row < table.size(); ++row) {
        Json cells;
        for (std::size_t i = 0; i < std::min(table[0].size(), table[row].size()); ++i)
            cells[table[0][i].get<std::string>()] = table[row][i];
        if (cells.contains("Machine"))
            machines[cells["Machine"]] = {ReadMachine(cells), cells.value("Seed", 0u)};
    }
    return machines;
}

template <class Members>
void VisitCommon(Members& member, UserMachineData& data) {
    member("TotalSpinCount", data.TotalSpinCount);
    member("CurrentMachine", data.CurrentMachine);
    member("CurrentNormalMachine", data.CurrentNormalMachine);
}

} // namespace

std::string UserMachineDataJSON::CreatDataDicJSON() {
    UserMachineData& data = UserMachineData::Instance();
    Writer writer;
    VisitCommon(writer, data);
    Json table{kColumns};
    for (const auto& [name, info] : data.MachineInfos()) {
        table.push_back(
            {name,
             data.MachineSeed(name),
             info.SpinCount,
             info.SmallGameSpinCount,
             CollectedAsJson(info),
             info.ExtraSeed});
    }
    writer.json["MachineInfo"] = table;
    return Write(writer.json);
}

std::function<void()> UserMachineDataJSON::ReadJSONV2(const std::string& text) {
    const Json copy = Json::parse(text);
    Reader::Changes changes;
    Reader reader(copy, changes);
    UserMachineData& data = UserMachineData::Instance();
    VisitCommon(reader, data);
    if (const auto table = copy.find("MachineInfo"); table != copy.end())
        changes.push_back([&data, machines = ReadTable(*table)] { data.ReplaceMachines(machines); });
    return [changes] {
        for (const auto& change : changes)
            change();
    };
}
