/*
 * Finds settings by key and reads the two that hold lists of records, the steps of experience and
 * the campaigns. Check and the getters share the same readers: Check turns what they throw into a
 * message for the row, while GetSubLevelExp and GetMomentsCampaigns let it through to their
 * caller. A key without a row reads as empty text, which gives an empty list.
 */
#include "config/MapSettingConfig.h"

#include "utility/StringParsing.h"

#include <set>

namespace {

constexpr std::string_view kSubLevelExp = "SubLevelExp", kMomentsCampaigns = "MomentsCampaigns";

// Written 10,1000;20,2000. Throws std::runtime_error if it is anything else.
std::vector<MapSettingConfig::LevelStep> ReadLevelSteps(const std::string& text) {
    std::vector<MapSettingConfig::LevelStep> steps;
    for (const std::string& piece : StringUtility::Split(text, ';')) {
        // A semicolon at the end leaves an empty piece, which is no mistake.
        if (piece.empty())
            continue;
        const auto numbers = StringUtility::ParseToArray<std::int64_t>(piece);
        if (numbers.size() != 2 || numbers[0] < 1 || numbers[1] < 0)
            throw std::runtime_error("\"" + piece + "\" is not a number of levels and their experience");
        steps.push_back({numbers[0], numbers[1]});
    }
    return steps;
}

// Written GIFT10,A gift card,500;TRIP,A weekend by the sea,20000. Throws std::runtime_error if it is anything
// else.
std::vector<MapSettingConfig::MomentsCampaign> ReadCampaigns(const std::string& text) {
    std::vector<MapSettingConfig::MomentsCampaign> campaigns;
    for (const std::string& piece : StringUtility::Split(text, ';')) {
        if (piece.empty())
            continue;
        const std::vector<std::string> parts = StringUtility::Split(piece);
        // The price is read only if there are exactly three parts, so parts[2] exists. A comma
        // within a title makes four parts, and the piece is refused.
        const auto price = parts.size() == 3 ? NumberText::Read<std::uint64_t>(parts[2]) : std::nullopt;
        if (!price || parts[0].empty())
            throw std::runtime_error("\"" + piece + "\" is not a campaign's id, title and price");
        campaigns.push_back({parts[0], parts[1], *price});
    }
    return campaigns;
}

} // namespace

void MapSettingConfig::Check(const std::vector<MapSettingData>& rows, const TellMistake& tell) {
    std::set<std::string> keys;
    for (std::size_t row = 0; row < rows.size(); ++row) {
        const auto& [key, value] = rows[row];
        if (!keys.insert(key).second)
            tell(row, key, "is there twice");
        // Caught for each row, so that one bad value does not hide the mistakes of later rows.
        try {
            if (key == kSubLevelExp)
                ReadLevelSteps(value);
            else if (key == kMomentsCampaigns)
                ReadCampaigns(value);
        } catch (const std::runtime_error& error) {
            tell(row, key, error.what());
        }
    }
}

int MapSettingConfig::MinSpinCountOfPopTimeLimitStore() const {
    const MapSettingData* row = Find(&MapSettingData::Key, "MinSpinCountOfPopTimeLimitStore");
    // 50 is only for a missing row; a row whose text is no number gives 0.
    return row ? NumberText::Read<int>(row->Val).value_or(0) : 50;
}

int MapSettingConfig::RewardAdsShowCD() {
    // The first answer that is not negative stays, even if the table changes afterwards.
    if (_rewardAdsShowCD < 0)
        _rewardAdsShowCD = Read("RewardAdsCD", 0);
    return _rewardAdsShowCD;
}

std::vector<MapSettingConfig::LevelStep> MapSettingConfig::GetSubLevelExp() const {
    return ReadLevelSteps(TextOf(kSubLevelExp));
}

std::vector<MapSettingConfig::MomentsCampaign> MapSettingConfig::GetMomentsCampaigns() const {
    return ReadCampaigns(TextOf(kMomentsCampaigns));
}

const std::string& MapSettingConfig::TextOf(std::string_view key) const {
    // Static, because the method returns a reference, which must outlive the call.
    static const std::string kNone;
    const MapSettingData* row = Find(&MapSettingData::Key, key);
    return row ? row->Val : kNone;
}

std::vector<std::string> MapSettingConfig::NamesOf(std::string_view key) const {
    const std::string& names = TextOf(key);
    // Empty text is answered here, so a missing key gives no names, whatever Split makes of empty
    // text.
    return names.empty() ? std::vector<std::string>() : StringUtility::Split(names);
}
