#pragma once

// For assertions: scenes and all in them belong to the thread that started the program. Others go through OnMainThread.
bool IsMainThread();
