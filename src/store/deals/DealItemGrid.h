#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

namespace engine {
class Image;
} // namespace engine

class SimpleCountDown;
struct DealItemDataBase;

// A tile of the store's deals: its picture, the time that is left, and a box with the price.
class DealItemGrid : public engine::Component {
    COMPONENT(DealItemGrid, engine::Component)
public:
    void SetGrid(const DealItemDataBase& data); // once
    void OnClick();

private:
    void SetExtraInfo(const DealItemDataBase& data);

    engine::Ref<engine::Image> _image;
    engine::Ref<SimpleCountDown> _timer;
    engine::Ref<engine::Node> _extraInfoRoot;
    Callback<> _onClick;
};
