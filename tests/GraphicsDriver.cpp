// Graphics drivers and what SDL opens beside a window do not give back all of their memory. For the leak
// check to know that it is theirs, they must not be unloaded before the end.
extern "C" {
int dlclose(void* /*library*/) {
    return 0;
}
const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so\nleak:libEGL\nleak:libdbus";
}
}
