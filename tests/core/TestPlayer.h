#pragma once
#include "core/features/AdrenergicRTPCtrlMgr.h"
#include "core/features/RTPCtrlManager.h"
#include "core/spin/MachineConfig.h"
#include "engine/core/Bundle.h"
#include "engine/core/Content.h"
#include "tables/IAPCatalogData.h"
#include "tests/TestGame.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "utility/LCG.h"
#include "utility/RTPEncrypter.h"

#include <map>
#include <optional>
#include <sstream>

// A player in an open machine whose luck is controlled by small tables of the test's own. Spins end as the
// test says.
struct TestPlayer : TestGame {
    TestPlayer() {
        const auto rest =
            engine::Content::From(engine::Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
        world.content.SetReader([this, rest](const std::string& path) {
            const auto file = files.find(path);
            return file == files.end() ? rest(path) : std::optional(file->second);
        });
        Write(
            "Lucky",
            "key val\nRootRTPPoolId " + Hidden(1) + "\nLuckyRootRTPPoolId " + Hidden(10) + "\nIdealRTP " +
                Hidden(0.92f) + "\nCreditsLimbo " + Hidden(20'000L) + "\nLastRTPPercent " + Hidden(50) +
                "\nWelfareClearCount 0\n");
        Write(
            "RTPPoolInit",
            "Id PreSpinTimes InitBet InitWin CoreLuckyMode ResetRTPMin ResetRTPMax\n" +
                Cell(1, 3, 1000, 900, "Normal", 0.9f, 1) + Cell(2, 2, 0, 0, "LongLucky", 0, 0) +
                Cell(10, 0, 1000, 1000, "Normal", 0, 0));
        Write(
            "RTPPoolSubsection",
            "Id RTPMin RTPMax RTPPoolResultType RTPPoolResult\n" + Range(1, 0, 0.5f, "RTPPool", 2) +
                Range(1, 0.5f, 1.5f, "LuckyMode", 0) + Range(1, 1.5f, 0, "LuckyMode", 2) +
                Range(2, 0, 0, "LuckyMode", 6) + Range(10, 0, 0, "LuckyMode", 1));
        Write("AdrenergicSetting", "key val\n");
    }

    // Before anything reads the sheet. Cells stand apart by one space.
    void
    Write(const std::string& sheet, std::string text, const std::string& workbook = "Core/CoreSetting_") {
        std::ranges::replace(text, ' ', '\t');
        files["Excels/" + workbook + sheet + ".tsv"] = text;
    }
    static std::string Hidden(int value) { return std::to_string(RTPEncrypter::EncryptConfigInt(value)); }
    static std::string Hidden(long value) { return std::to_string(RTPEncrypter::EncryptConfigLong(value)); }
    static std::string Hidden(float value) { return std::to_string(RTPEncrypter::EncryptConfigFloat(value)); }
    static std::string
    Cell(int id, int spins, long bet, long win, const std::string& mode, float resetMin, float resetMax) {
        return std::to_string(id) + " " + Hidden(spins) + " " + Hidden(bet) + " " + Hidden(win) + " " + mode +
            " " + Hidden(resetMin) + " " + Hidden(resetMax) + "\n";
    }
    static std::string Range(int cell, float min, float max, const std::string& type, int result) {
        return std::to_string(cell) + " " + Hidden(min) + " " + Hidden(max) + " " + type + " " +
            std::to_string(result) + "\n";
    }

    // What the player can buy.
    void WriteCatalog(const std::vector<IAPCatalogData>& products) {
        std::ostringstream sheet;
        IAPCatalogData columns;
        IAPCatalogData::Visit(columns, [&](const char* name, auto&) { sheet << name << '\t'; });
        for (const IAPCatalogData& product : products) {
            sheet << '\n';
            IAPCatalogData::Visit(product, [&](const char*, const auto& value) { sheet << value << '\t'; });
        }
        Write("IAPCatalog", sheet.str(), "Game/GameSetting_");
    }

    // The game begins, and the player enters a machine.
    void Enter(const std::string& name = "M1") {
        RTPCtrlManager::Instance().Init();
        User().LuckyCount = 0;
        CreditsManager::Instance().SetCredits(1'000'000);
        machine.emplace(name);
        RTPCtrlManager::Instance().EnterNewMachine(*machine);
    }
    // Its lucky mode.
    CoreLuckyMode Spin(std::uint64_t bet, std::uint64_t win = 0) {
        UserDeviceLocalData::Instance().BetNumber = bet;
        const CoreLuckyMode mode = RTPCtrlManager::Instance().CalculateLuckyMode(bet, roller);
        ++*UserMachineData::Instance().TotalSpinCount;
        CreditsManager::Instance().SubtractCredits(bet, CreditsChangeSource::Spin, /*save=*/false);
        if (win > 0)
            CreditsManager::Instance().AddCredits(win, CreditsChangeSource::Win, /*save=*/false);
        return mode;
    }

    static UserBasicData& User() { return UserBasicData::Instance(); }
    static std::map<int, RTPData>& Pool(std::uint64_t bet) { return (*User().RTPPool)[bet]; }

    std::map<std::string, std::string> files; // by path, before those of the game
    std::optional<MachineConfig> machine;
    LCG roller{1};
};
