#pragma once
#include "ui/windows/PopUpControler.h"

namespace engine {
class Image;
class Text;
} // namespace engine

// The payment sheet of the phone's store, above all else and in every scene. Here play money pays.
class PaymentSheet : public PopUpControler {
    COMPONENT(PaymentSheet, PopUpControler)
public:
    static void Init(); // once; it outlives all scenes

    void Buy();
    void Cancel();

private:
    void OnQuestion();

    engine::Ref<engine::Image> _picture;
    engine::Ref<engine::Text> _product, _price;
};
