#include "machine/deluxe_vagas/NewPuzzleRandomSymbol.h"

#include "core/spin/CoreSymbol.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "machine/deluxe_vagas/BonusBetLabel.h"

using namespace engine;

COMPONENT_TYPE(NewPuzzleRandomSymbol, FIELD(_symbolImage), FIELD(_blurImage), FIELD(_label))

void NewPuzzleRandomSymbol::SwitchSymbol(const CoreSymbol& symbol, std::uint64_t bet) {
    const std::string picture = "Images/Symbols/" + symbol.Data->artAsset;
    _symbolImage->sprite = picture;
    _symbolImage->SetNativeSize();
    _blurImage->sprite = picture + "_Blur";
    _blurImage->SetNativeSize();
    _blurImage->GetNode().SetSize(_blurImage->GetNode().Size() * 2); // it is half as large as it is shown
    _label->Show(symbol, bet);
}

void NewPuzzleRandomSymbol::ChangeBlurEffect(bool isBlurred) {
    _symbolImage->GetNode().SetActive(!isBlurred);
    _blurImage->GetNode().SetActive(isBlurred);
}
