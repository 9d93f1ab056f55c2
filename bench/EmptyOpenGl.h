#pragma once

// A program that is linked with EmptyOpenGl.cpp draws nothing: so it measures what the main thread itself does, since a
// software renderer would work in these calls.
extern long openGlCalls;
