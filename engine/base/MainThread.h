#pragma once

// For assertions. Only the thread that started the program may touch scenes. Others only carry bytes or run BackgroundWork.
bool IsMainThread();
