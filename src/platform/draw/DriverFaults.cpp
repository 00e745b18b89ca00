// What the sanitizers must know about the graphics drivers, in every program that draws.
#ifdef __SANITIZE_ADDRESS__

/// GCC 12's sanitizer misjudges the size of a loaded library's thread-local data when that happens to lie 16
/// bytes into a page. Its leak check then crashes, which the driver provokes in about one run of a hundred.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}

/// Debian 13's driver loses 2 KB whenever it compiles its own first shaders, which it keeps in ~/.cache.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libgallium";
}

#endif
