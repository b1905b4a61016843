// Keeps the leak check of sanitized builds to what is ours.
#ifdef __SANITIZE_ADDRESS__

// Graphics and sound drivers stay loaded. Unloaded, all that their own variables point at would look lost.
extern "C" int dlclose(void*) { return 0; }

// fontconfig links its rules by offsets, which the check cannot follow; D-Bus keeps a buffer of the window's start.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig.so\nleak:libdbus-1.so"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

// The sanitizer guesses where a loaded driver keeps its threads' variables, and a wrong guess crashes the check.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

#endif
