#include "engine/view/Graphic.h"

#include "engine/core/World.h"

namespace engine {

COMPONENT_TYPE(Graphic, FIELD(color), FIELD(touchable), FIELD(additive))

void Graphic::Check(std::vector<std::string>& problems) {
    for (const std::string& name : Pictures()) {
        if (!name.empty() && !World::Current().atlas.Exists(name))
            problems.push_back("there is no picture \"" + name + "\"");
    }
}

// A frame may be painted twice, for a picture and for the window, and must look the same both times.
bool Graphic::IsMoving(const Matrix& toPixels, std::int64_t frame) {
    if (frame != _frame)
        _isMoving = (frame == _frame + 1 || _isPrepared) && toPixels != _toPixels;
    _isPrepared = false;
    _frame = frame;
    _toPixels = toPixels;
    return _isMoving;
}

void Graphic::NotePrepared(const Matrix& toPixels) {
    _toPixels = toPixels;
    _isPrepared = true;
}

} // namespace engine
