/// The sanitizers' options, for the one file of a program that has its `main`.
#pragma once

// Weak: a program with a Java machine needs others.
[[gnu::weak]] const char* getAddressSanitizerOptions() {
    // It guesses the size of a loaded driver's thread-local data from its address, now and then wrongly, and
    // the leak check then crashes. A small quarantine spares each short run many fresh pages.
    return "intercept_tls_get_addr=0:quarantine_size_mb=64";
}
// Not weak itself: it would lose to the sanitizer's own empty one.
extern "C" const char* __asan_default_options() {
    return getAddressSanitizerOptions();
}
extern "C" const char* __lsan_default_suppressions() {
    // What these libraries keep for each thread, and what the drivers behind them never free.
    return "leak:libSDL2\n"
           "leak:libGLX\n"
           "leak:libEGL\n"
           "leak:_dri.so\n"
           "leak:libfontconfig\n"
           "leak:libdbus\n"
           "leak:libjvm.so\n";
}
extern "C" const char* __lsan_default_options() {
    return "print_suppressions=0";
}
extern "C" const char* __tsan_default_suppressions() {
    // SDL spins its locks by hand, and the drawing driver has locks of its own: neither is seen.
    return "race:libSDL2\n"
           "race:_dri.so\n";
}
extern "C" const char* __ubsan_default_options() {
    return "print_stacktrace=1";
}
