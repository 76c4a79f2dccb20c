#pragma once

namespace StringDefine {

inline constexpr char SorintLayerUi[] = "UI"; // the layer that canvases are drawn in

} // namespace StringDefine
