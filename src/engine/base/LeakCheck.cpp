// Keeps the leak check of sanitized builds to what is ours, and the others quick.
#ifdef __SANITIZE_ADDRESS__

// Graphics and sound drivers stay loaded. Unloaded, all that their own variables point at would look lost.
extern "C" int dlclose(void*) { return 0; }

// fontconfig links its rules by offsets, which the check cannot follow; the others keep what they began with.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig.so\nleak:libasound.so\nleak:libdbus-1.so\nleak:libGLX_mesa.so\nleak:libSDL3.so";
}
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

// The sanitizer guesses where a loaded driver keeps its threads' variables, and a wrong guess crashes the check. The
// rest saves a fifth of the tests' time: freed memory is watched for a shorter while, and a report tells eight callers
// of where it was taken. ASAN_OPTIONS=malloc_context_size=30 tells more.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0:malloc_context_size=8:quarantine_size_mb=32:"
           "allocator_release_to_os_interval_ms=-1";
}

#endif
