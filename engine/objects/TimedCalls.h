#pragma once

// The calls that components asked for with CallAfter and CallEvery.
namespace TimedCalls {
void RunDue();
}
