// A part of every test program that is built with the sanitizers, so that they report only leaks of our own.

/// Fontconfig keeps its caches until the program ends.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\n"; }

/// Libraries stay loaded: what the graphics driver holds in its own variables would otherwise look lost at the end.
extern "C" int dlclose(void*) { return 0; }
