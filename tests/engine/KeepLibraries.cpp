// The leak check knows the libraries whose leaks we can't mend by their names, and a library has a name only while it is
// loaded. So under the sanitizer none is unloaded.
#if __has_feature(address_sanitizer)
extern "C" int dlclose(void*) noexcept {
    return 0;
}
#endif
