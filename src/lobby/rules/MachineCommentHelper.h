#pragma once

// When players are not to be asked for the stars of a machine. The settings MachineComment_... say how long
// and how often.
namespace MachineCommentHelper {

bool IsInNewNoCommentPeriod(); // they have only just begun to play
bool IsInMinInterval();        // have given stars not long ago
bool IsInDayInterval();        // have refused not long ago
bool DoesExceedTimesLimitBerDay();

} // namespace MachineCommentHelper
