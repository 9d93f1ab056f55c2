#pragma once

// For assertions: scenes and all in them belong to the thread that started the program. Others only carry bytes, or compute as
// BackgroundWork.
bool IsMainThread();
