// What the leak sanitizer has to know of the outside libraries that these tests load. That the game destroys all its
// OpenXR handles is checked by the test runtime.
#if __has_feature(address_sanitizer)

/// The OpenXR loader loses its record of each instance that is destroyed, and the message bus that SDL opens with the
/// first window loses one buffer. So does the library between OpenGL and the display with its formats, on Debian 13.
/// All do so in a program that only starts and ends them.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libopenxr_loader.so\n"
           "leak:libdbus-1.so\n"
           "leak:libGLX_mesa.so\n";
}

/// Closing the display unloads the graphics driver, and what its globals point to would then look lost. So every
/// library stays loaded.
extern "C" int dlclose(void*) {
    return 0;
}

#endif
