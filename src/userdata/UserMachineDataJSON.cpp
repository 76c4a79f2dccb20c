/*
 * Turns the per-machine records of UserMachineData into the server's JSON text and back. Writing
 * reads the live data directly. Reading only parses and collects changes; the player's data is
 * touched when the returned function is called, which runs the changes in order and then drops the
 * open rounds. Both readers share VisitCommon for the plain values, but V2 replaces the machine
 * dictionaries while V1 merges into them.
 */
#include "userdata/UserMachineDataJSON.h"

#include "userdata/ArchiveMembers.h"
#include "userdata/UserMachineData.h"

using namespace archive;

namespace {

// The cells of each row in CreatDataDicJSON are written in this order. Reading goes by name
// instead.
constexpr const char* kColumns[] = {
    "Machine", "Seed", "SpinTimes", "SmallGameSpinTimes", "BetCollectCount", "ExtraSeed"};
constexpr const char* kCoins = "0"; // no bet: under this key are the coins that were collected

// One table feeds two saved dictionaries, so both maps get the same keys.
struct Machines {
    std::map<std::string, MachineInfo> infos;
    MachineSeeds seeds;
};

Json CollectedAsJson(const MachineInfo& info) {
    Json collected{{kCoins, info.CollectCoins}};
    for (const auto& [bet, count] : info.BetCollectNumDict)
        collected[AsText::Write(bet)] = count;
    return collected;
}

// {"0": 500, "1000": 3} under BetCollectCount gives 500 coins and a count of 3 for the bet 1000.
// The defaults stand in only for missing cells: a text where a number belongs throws.
MachineInfo ReadMachine(const Json& cells) {
    MachineInfo info;
    info.SpinCount = cells.value("SpinTimes", 0);
    info.SmallGameSpinCount = cells.value("SmallGameSpinTimes", 0);
    info.ExtraSeed = cells.value("ExtraSeed", 0u);
    const Json collected = cells.value("BetCollectCount", Json::object());
    for (const auto& [bet, count] : collected.items()) {
        if (bet == kCoins)
            info.CollectCoins = ReadChecked<std::uint64_t>(count);
        else if (const auto amount = NumberText::Read<std::uint64_t>(bet))
            info.BetCollectNumDict[*amount] = ReadChecked<int>(count);
    }
    return info;
}

// Columns may stand in another order, and rows may be shorter.
Machines ReadTable(const Json& table) {
    Machines machines;
    // Row 0 holds the column names, so a table with nothing else gives no machines.
    for (std::size_t row = 1; row < table.size(); ++row) {
        Json cells;
        // Pairs cells with names up to the shorter of the two rows: ["Machine", "Seed",
        // "SpinTimes"] over ["A", 7] leaves SpinTimes out, which then reads as 0.
        for (std::size_t i = 0; i < std::min(table[0].size(), table[row].size()); ++i)
            cells[table[0][i].get<std::string>()] = table[row][i];
        // An empty row ends here too, as its cells are still null.
        if (!cells.contains("Machine"))
            continue;
        const std::string name = cells["Machine"];
        // If a machine is listed twice, the later row wins.
        machines.infos[name] = ReadMachine(cells);
        machines.seeds[name] = cells.value("Seed", 0u);
    }
    return machines;
}

// Writer and Reader both go through here, which keeps the keys the same in both directions.
template <class Members>
void VisitCommon(Members& member, UserMachineData& data) {
    member("TotalSpinCount", data.TotalSpinCount);
    member("CurrentMachine", data.CurrentMachine);
    member("CurrentNormalMachine", data.CurrentNormalMachine);
}

std::function<void()> CallAll(Reader::Changes changes) {
    return [changes = std::move(changes)] {
        for (const auto& change : changes)
            change();
        UserMachineData::Instance().OpenRounds->clear(); // they belonged to the seeds that were here
    };
}

} // namespace

std::string UserMachineDataJSON::CreatDataDicJSON() {
    UserMachineData& data = UserMachineData::Instance();
    Writer writer;
    VisitCommon(writer, data);
    // The braces make an array whose first element is the whole row of names.
    Json table{kColumns};
    for (const auto& [name, info] : data.MachineInfoDict.Get()) {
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
    if (const auto table = copy.find("MachineInfo"); table != copy.end()) {
        // ReadTable runs now, while the closure is made, so a bad table throws before any machine
        // is replaced.
        changes.push_back([&data, machines = ReadTable(*table)] {
            data.MachineInfoDict = machines.infos;
            data.MachineSeedDict = machines.seeds;
        });
    }
    return CallAll(std::move(changes));
}

// Machines that it doesn't know stay as they are.
std::function<void()> UserMachineDataJSON::ReadJSONV1(const std::string& text) {
    // The parser would throw on an empty text. As an empty object it still yields a function that
    // clears the open rounds.
    const Json copy = text.empty() ? Json::object() : Json::parse(text);
    Reader::Changes changes;
    Reader reader(copy, changes);
    UserMachineData& data = UserMachineData::Instance();
    VisitCommon(reader, data);
    using Seeds = std::map<std::string, std::uint32_t>;
    const auto addSeeds = [&data](const Seeds& seeds) {
        for (const auto& [machine, seed] : seeds)
            data.MachineSeed(machine) = seed;
    };
    reader.Value("MachineSeedDict", Seeds(), addSeeds, asPackedTexts);
    using Infos = std::map<std::string, MachineInfo>;
    const auto addInfos = [&data](const Infos& infos) {
        for (const auto& [machine, info] : infos)
            (*data.MachineInfoDict)[machine] = info;
    };
    // This format keeps the machines packed in a text; a missing or empty one is not unpacked.
    if (copy.value("MachineInfo", "") != "")
        reader.Value("MachineInfo", Infos(), addInfos, Packed<AsObject<Packed<AsValue>>>());
    return CallAll(std::move(changes));
}
