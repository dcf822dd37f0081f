# Precompiled headers hold system headers only, so they change with the machine and the flags, not with our code.
# They are built while configuring, into one folder outside the work tree: the compiler cache then works across trees
# (CMake's own precompiled headers would give it no hits).
function(vek_precompile name)
  set(header ${CMAKE_SOURCE_DIR}/cmake/precompiled/${name}.h)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${header})
  file(READ ${header} text)
  file(READ ${CMAKE_SOURCE_DIR}/cmake/precompiled/system.h system)
  set(flags -std=c++20 ${VEK_COMPILE_FLAGS})
  list(FILTER flags EXCLUDE REGEX "file-prefix-map")
  execute_process(COMMAND ${CMAKE_CXX_COMPILER} --version OUTPUT_VARIABLE version)
  string(SHA1 key "${version}instantiated${flags}${text}${system}")
  string(SUBSTRING ${key} 0 12 key)
  set(folder ${VEK_CACHE}/precompiled/${key})
  set(pch ${folder}/${name}.pch)
  set(probe ${CMAKE_CXX_COMPILER} ${flags} -include-pch ${pch} -fsyntax-only -x c++ /dev/null)
  execute_process(COMMAND ${probe} RESULT_VARIABLE bad OUTPUT_QUIET ERROR_QUIET)
  if(bad)  # missing, or the system headers have changed
    file(MAKE_DIRECTORY ${folder})
    file(WRITE ${folder}/system.h "${system}")
    file(READ ${CMAKE_SOURCE_DIR}/cmake/precompiled/game.h game)
    file(WRITE ${folder}/game.h "${game}")
    if(NOT name STREQUAL "system")
      file(WRITE ${folder}/${name}.h "${text}")
    endif()
    string(RANDOM unique)
    execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${flags} -x c++-header -Xclang -fno-pch-timestamp
                            -fpch-instantiate-templates
                            ${folder}/${name}.h -o ${pch}.${unique} RESULT_VARIABLE bad)
    if(bad)
      message(FATAL_ERROR "The precompiled header ${name}.h does not compile.")
    endif()
    file(RENAME ${pch}.${unique} ${pch})
  endif()
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${pch})  # made again when the cache has been emptied
  set(use "-include-pch \"${pch}\"")
  if(NOT VEK_BATCHES)  # editors follow this build. They leave out what is precompiled and read the header itself
    string(APPEND use " -include \"${folder}/${name}.h\"")
  endif()
  set(VEK_PCH_${name} "SHELL:${use}" PARENT_SCOPE)
endfunction()

vek_precompile(system)
vek_precompile(game)
vek_precompile(tests)
