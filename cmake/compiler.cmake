# How everything here is compiled: flags, the shared compiler cache, the linker.
if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
  message(FATAL_ERROR "Only clang builds this. The presets choose it: cmake --preset release")
endif()
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
separate_arguments(VEK_FLAGS)

# Sums of 32-bit numbers wrap, and floating point gives the same bits on every machine: the rules depend on both.
set(VEK_COMPILE_FLAGS ${VEK_FLAGS} -Wall -Wextra -Werror -Wno-missing-field-initializers
    -fwrapv -ffp-contract=off -fno-c++-static-destructors -pthread -ffile-prefix-map=${CMAKE_SOURCE_DIR}=.)
add_compile_options(${VEK_COMPILE_FLAGS})
add_link_options(${VEK_FLAGS} -pthread -fuse-ld=mold)

# What all work trees share. Where that can't be written, this one keeps its own.
if(DEFINED ENV{XDG_CACHE_HOME})
  set(VEK_CACHE $ENV{XDG_CACHE_HOME}/vek)
else()
  set(VEK_CACHE $ENV{HOME}/.cache/vek)
endif()
execute_process(COMMAND ${CMAKE_COMMAND} -E make_directory ${VEK_CACHE} ERROR_QUIET)
execute_process(COMMAND ${CMAKE_COMMAND} -E touch ${VEK_CACHE}/in_use RESULT_VARIABLE bad ERROR_QUIET)
if(bad)
  set(VEK_CACHE ${CMAKE_BINARY_DIR}/cache)
  set(VEK_CCACHE_DIR CCACHE_DIR=${VEK_CACHE}/ccache)
endif()

# One cache serves all work trees: paths are hashed relative to the tree, and the precompiled headers (see
# precompiled.cmake) lie at one place for all.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER env
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      CCACHE_NOHASHDIR=1 CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} ${VEK_CCACHE_DIR} ${CCACHE})
endif()
