#pragma once

// A program that is linked with EmptyOpenGl.cpp draws nothing, so it measures the work of the main thread itself. With the real library, a
// software renderer would do its own work within these calls.
extern long openGlCalls;
