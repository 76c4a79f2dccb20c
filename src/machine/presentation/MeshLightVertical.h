#pragma once
#include "machine/presentation/MeshLightBase.h"

// Strips of little lamps at the edges of the reels, one more than there are reels. Each row of a strip has
// three lamps.
class MeshLightVertical : public MeshLightBase {
    COMPONENT(MeshLightVertical, MeshLightBase)
public:
    // The reels are numbered from 0, from left to right. Lit is what stands at both sides of each.
    void ActSuperSymbolEffect(std::vector<int> reels, std::vector<engine::Color> colors, int lampsInRow);
    void ActFreeSpinStartEffect(int rounds, std::vector<engine::Color> colors);
    void ActHypeEffect(std::vector<int> reels, std::vector<engine::Color> colors, int rounds);
    void ActHighWinLightEffect(std::vector<int> reels, std::vector<engine::Color> colors, int rounds);
    void ActSpinEffect(engine::Color color, float duration, float change); // of the alpha in each frame

private:
    void AddLamps() override;
    int RowCount() const; // of one strip
    std::vector<int> GetStrips(const std::vector<int>& reels) const;
    void SetRow(int strip, int row, engine::Color color, int lamps = 3);
    engine::Step LoopChangeVertMeshLightColor(
        std::vector<int> strips, std::vector<engine::Color> colors, int length, int rounds, float period);
    engine::Step LoopRandomChangeVertMeshLightColor(
        std::vector<int> strips, std::vector<engine::Color> colors, int rounds, float period);
    engine::Step Flow(engine::Color color, float duration, float change);

    std::vector<float> _strips; // the middle of each, from left to right
    float _stripWidth = 42;
};
