// Part of every program that is built to look for faults in memory.
//
// Graphics drivers keep a little memory to the end. The sanitizer can only tell theirs from ours while they are loaded,
// so they stay loaded.
extern "C" int dlclose(void*)
{
    return 0;
}

// With a display the window library asks the desktop's message bus, which keeps some as well.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:_dri.so\nleak:libdbus-1.so";
}

// While it asks where libraries keep what belongs to a thread, the check for leaks sometimes crashes.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}
