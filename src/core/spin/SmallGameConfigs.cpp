#include "core/spin/SmallGameConfigs.h"

#include "utility/ListUtility.h"
#include "utility/StringParsing.h"
#include "utility/StringToFormula.h"

std::vector<std::pair<int, int>> TapBoxConfig::GetStepKinds() const {
    std::vector<std::pair<int, int>> kinds;
    for (const std::string& piece : GetKeyValues<std::string>("StepKind"))
        kinds.push_back(StringUtility::ParseToKeyValuePair<int, int>(piece, '-'));
    return kinds;
}

OrderedMap<int, float> DollarRollConfig::GetSteps(std::string_view key) const {
    OrderedMap<int, float> steps;
    for (const std::string& piece : GetKeyValues<std::string>(key)) {
        const auto [step, chance] = StringUtility::ParseToKeyValuePair<int, float>(piece, '-');
        if (!steps.emplace(step, float(chance)).second)
            throw std::runtime_error(std::string(key) + ": a step is there twice");
    }
    return steps;
}

std::vector<int> LuckyBucksConfig::BlackIndexs() const {
    std::vector<int> blanks;
    for (std::size_t i = 0; i < BuckSymbols.size(); ++i) {
        if (BuckSymbols[i] == 0)
            blanks.push_back(static_cast<int>(i));
    }
    return blanks;
}

int ReSpinConfig::GetFreeSpinBasicRatioByTime(int time) const {
    return ListUtility::GetOrLast(FreeSpinBasicRatioForTime, time);
}

double NinelineReSpinConfig::EvaluateFormula(std::initializer_list<std::int64_t> numbers) const {
    std::string formula = Formula;
    int index = 0;
    for (const std::int64_t number : numbers) {
        const std::string place = "{" + std::to_string(index++) + "}";
        for (std::size_t i; (i = formula.find(place)) != std::string::npos;)
            formula.replace(i, place.size(), std::to_string(number));
    }
    return StringToFormula::Eval(formula);
}

const std::vector<int>& DeluxeVagasConfig::GetTrigFreeSpinProb(CoreLuckyMode mode) const {
    if (mode == CoreLuckyMode::Unlucky)
        return UnluckyTrigFreeSpinProb;
    return mode == CoreLuckyMode::LongLucky ? LuckyTrigFreeSpinProb : NormalTrigFreeSpinProb;
}

const std::vector<int>& DeluxeVagasConfig::GetRespinStopReelWeight(CoreLuckyMode mode) const {
    if (mode == CoreLuckyMode::Unlucky)
        return UnluckyReSpinStopCountWeights;
    return mode == CoreLuckyMode::LongLucky ? LuckyReSpinStopCountWeights : NormalReSpinStopCountWeights;
}

int DeluxeVagasConfig::GetFreeSpinTimesByCount(int count) const {
    const auto& times = TrigDeluxeVagasTimesByCount;
    return count >= 0 && count < std::ssize(times) ? times[count] : 0;
}

namespace {

using BasicRows = std::shared_ptr<const BasicSheet>;
using Config = std::unique_ptr<const SheetConfigBase>;

template <class T>
Config Make(const BasicRows& sheet) {
    return std::make_unique<const T>(sheet);
}

constexpr struct {
    SmallGameState state;
    Config (*make)(const BasicRows& sheet);
} kConfigs[] = {
    {SmallGameState::BonusFewTimesRespin, Make<RepidHitConfig>},
    {SmallGameState::BonusRespin, Make<RepidHitConfig>},
    {SmallGameState::Cornucopia, Make<CornucopiaConfig>},
    {SmallGameState::DeluxeVegas, Make<DeluxeVagasConfig>},
    {SmallGameState::DemonHunter, Make<DemonHunterConfig>},
    {SmallGameState::DollarRoll, Make<DollarRollConfig>},
    {SmallGameState::DoubleDices, Make<DoubleDicesConfig>},
    {SmallGameState::FreeSpin, Make<FreeSpinConfig>},
    {SmallGameState::LuckyBucks, Make<LuckyBucksConfig>},
    {SmallGameState::MineCar, Make<MineCarConfig>},
    {SmallGameState::NinelineLuckyRatio, Make<NinelineLuckyRatioConfig>},
    {SmallGameState::NinelineReSpin, Make<NinelineReSpinConfig>},
    {SmallGameState::RandomSpin, Make<RandomSpinConfig>},
    {SmallGameState::ReSpinRatio, Make<ReSpinConfig>},
    {SmallGameState::TapBox, Make<TapBoxConfig>},
};

} // namespace

std::unique_ptr<const SheetConfigBase> SmallGameConfigFactory::CreateSmallGameConfig(
    SmallGameState state, const std::shared_ptr<const BasicSheet>& sheet) {
    const auto found = std::ranges::find(kConfigs, state, [](const auto& entry) { return entry.state; });
    return found == std::end(kConfigs) ? nullptr : found->make(sheet);
}
