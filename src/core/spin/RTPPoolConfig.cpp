#include "core/spin/RTPPoolConfig.h"

#include "framework/LogUtility.h"
#include "utility/RTPEncrypter.h"
#include "utility/TypeUtility.h"

#include <algorithm>

using namespace RTPEncrypter;

RTPPoolConfig::RTPPoolConfig(
    const std::shared_ptr<const RTPPoolInitSheet>& cells,
    const std::shared_ptr<const RTPPoolSubsectionSheet>& subsections) {
    if (!cells || !subsections)
        return;
    for (const RTPPoolInitData& row : cells->DataArray) {
        RTPPoolCell cell;
        cell.Id = row.Id;
        cell.PreSpinTimes = DecryptConfigInt(row.PreSpinTimes);
        cell.InitBet = DecryptConfigLong(row.InitBet);
        cell.InitWin = DecryptConfigLong(row.InitWin);
        cell.ResetRTPMin = DecryptConfigFloat(row.ResetRTPMin);
        cell.ResetRTPMax = DecryptConfigFloat(row.ResetRTPMax);
        cell.DefaultMode = row.CoreLuckyMode;
        _cells[row.Id] = cell;
    }
    for (const RTPPoolSubsectionData& row : subsections->DataArray) {
        const auto cell = _cells.find(row.Id);
        if (cell == _cells.end())
            continue;
        RTPPoolSubsection subsection;
        subsection.RTPMin = DecryptConfigFloat(row.RTPMin);
        subsection.RTPMax = DecryptConfigFloat(row.RTPMax);
        subsection.ResultType = row.RTPPoolResultType;
        subsection.Result = row.RTPPoolResult;
        if (row.RTPPoolResultType == RTPPoolResultType::LuckyMode)
            subsection.LuckyMode = TypeUtility::GetEnumFromInt<CoreLuckyMode>(row.RTPPoolResult);
        cell->second.Subsections.push_back(subsection);
    }
    for (auto& [id, cell] : _cells)
        std::ranges::stable_sort(cell.Subsections, {}, &RTPPoolSubsection::RTPMin);
    ReportGaps();
}

void RTPPoolConfig::ReportGaps() const {
    for (const auto& [id, cell] : _cells) {
        const RTPPoolSubsection* last = nullptr;
        for (const RTPPoolSubsection& next : cell.Subsections) {
            CoreDebugUtility::Assert(
                next.ResultType != RTPPoolResultType::RTPPool || next.Result != 0,
                "RTP Subsection ",
                id,
                " ",
                next.RTPMin,
                "~",
                next.RTPMax,
                " return a null Pool");
            CoreDebugUtility::Assert(
                !last || last->RTPMax == 0 || last->RTPMax >= next.RTPMin,
                "RTP Subsection has a empty range");
            last = &next;
        }
    }
}

const RTPPoolCell* RTPPoolConfig::GetRTPPoolCellById(int id) const {
    const auto found = _cells.find(id);
    return found == _cells.end() ? nullptr : &found->second;
}
