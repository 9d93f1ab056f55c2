// Leaks in other people's libraries are suppressed by the library's name, which the leak check knows only while the library is loaded. So
// none is ever unloaded.
extern "C" int dlclose(void*) noexcept {
    return 0;
}
