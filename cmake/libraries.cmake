# The system's libraries. Only their folders and files are taken, not their compiler flags: those would not fit the
# precompiled headers.
find_package(PkgConfig REQUIRED)
pkg_check_modules(VEK_SYSTEM REQUIRED
  sdl2 SDL2_image vorbisfile epoxy tinygltf freetype2 fontconfig pugixml libcurl liblz4 openssl)
set(VEK_LIBRARIES ${VEK_SYSTEM_LINK_LIBRARIES})
include_directories(SYSTEM ${VEK_SYSTEM_INCLUDE_DIRS})
