// Leaks in other people's libraries are suppressed by the library's name, which the leak check knows only while the library is loaded. So
// under the sanitizer, none is ever unloaded.
#if __has_feature(address_sanitizer)
extern "C" int dlclose(void*) noexcept {
    return 0;
}
#endif
