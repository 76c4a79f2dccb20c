#include "machine/deluxe_vagas/BonusBetLabel.h"

#include "core/features/M81Utility.h"
#include "core/spin/CoreSymbol.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "utility/StringUtility.h"
#include "utility/TypeUtility.h"

using namespace engine;

COMPONENT_TYPE(BonusBetLabel, FIELD(_plate), FIELD(_bonusBetText), FIELD(_jackpotImages))

void BonusBetLabel::Show(const CoreSymbol& symbol, std::uint64_t bet) {
    const bool isBet = M81Utility::IsMatchBonusOrWild(symbol) && symbol.BetRatio > 0;
    const bool isJackpot = isBet && symbol.BetType == BonusBetType::Jackpot;
    _plate->SetActive(isBet && !isJackpot);
    _bonusBetText->text = StringUtility::FormatNumberWithKM(M81Utility::GetBonusBet(symbol, bet));
    ShowJackpotImage(isJackpot ? static_cast<int>(symbol.BetRatio) : -1);
}

void BonusBetLabel::ShowJackpotImage(int pool) {
    const std::string_view name = NameOf(TypeUtility::GetEnumFromInt<JackpotPoolType>(pool));
    for (Node* image : _jackpotImages->Children())
        image->SetActive(pool >= 0 && image->Name() == name);
}
