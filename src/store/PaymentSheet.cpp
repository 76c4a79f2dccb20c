#include "store/PaymentSheet.h"

#include "config/IAPCatalogConfig.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "sdk/PaymentProvider.h"

using namespace engine;

COMPONENT_TYPE(
    PaymentSheet, FIELD(_picture), FIELD(_product), FIELD(_price), OPERATION(Buy), OPERATION(Cancel))

namespace {

constexpr float kPictureHeight = 136;

} // namespace

void PaymentSheet::Init() {
    Node* node = UIUtility::CreateObj("Store/PaymentSheet");
    node->SetSurvivesSceneChange(true);
    auto* sheet = node->Get<PaymentSheet>();
    PaymentProvider::Instance().onQuestion.Add(sheet, &PaymentSheet::OnQuestion);
    World::Current().status.Add(sheet, "paymentSheet", [] {
        const PaymentProvider::Question* question = PaymentProvider::Instance().CurrentQuestion();
        return question ? question->Product.id : "None";
    });
}

void PaymentSheet::OnQuestion() {
    const PaymentProvider::Question* question = PaymentProvider::Instance().CurrentQuestion();
    if (!question) {
        Hide();
        return;
    }
    _picture->sprite = IAPCatalogConfig::_imageDirPath + question->Product.id;
    _picture->SetNativeSize();
    const Vec2 size = _picture->GetNode().Size();
    _picture->GetNode().SetSize(size * (kPictureHeight / size.y));
    const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(question->Product.id);
    _product->text = row ? row->Description : question->Product.storeSpecificId;
    _price->text = question->Product.localizedPriceString;
    Show();
}

void PaymentSheet::Buy() {
    PaymentProvider::Instance().Answer(/*isAccepted=*/true);
}

void PaymentSheet::Cancel() {
    PaymentProvider::Instance().Answer(/*isAccepted=*/false);
}
