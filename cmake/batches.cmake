# Most of a file's compile time goes into the headers that its neighbours read too, so the files of a folder are
# compiled together, about eight at a time. A name that is private to a file must therefore be unique in its folder.
# A file's batch follows from a hash of its name and batches name their files by relative paths: a new file leaves the
# other batches as they are, and the compiler cache hits across work trees.
option(VEK_BATCHES "Compile the files of a folder in batches" ON)

# Replaces the files in the list `variable` by their batches.
function(vek_batch target variable)
  if(NOT VEK_BATCHES)
    return()
  endif()
  set(sources)
  set(folders)
  foreach(file ${${variable}})
    # Alone stay: what would reach into the following files; files with flags of their own; the features of the
    # practice server and the chapters of the tour, which name things alike.
    file(STRINGS ${file} leaks REGEX "^(#define|#include <(openssl|SDL2/SDL_syswm)|using namespace)" LIMIT_COUNT 1)
    if(leaks OR file MATCHES "/practice/features/|/tour/chapters/|/(project_folder|bench/messages).cpp$")
      list(APPEND sources ${file})
      continue()
    endif()
    file(RELATIVE_PATH path ${CMAKE_SOURCE_DIR} ${file})
    get_filename_component(folder ${path} DIRECTORY)
    string(REPLACE "/" "-" folder ${folder})
    list(APPEND folders ${folder})
    list(APPEND in_${folder} ${file})
  endforeach()
  list(REMOVE_DUPLICATES folders)

  set(home ${CMAKE_BINARY_DIR}/batches/${target})
  foreach(folder ${folders})
    list(LENGTH in_${folder} files)
    set(count 1)  # a power of two, so that it seldom changes
    set(room 12)
    while(files GREATER room)
      math(EXPR count "${count} * 2")
      math(EXPR room "${room} * 2")
    endwhile()
    set(batches)
    foreach(file ${in_${folder}})
      get_filename_component(name ${file} NAME)
      string(MD5 hash ${name})
      string(SUBSTRING ${hash} 0 4 hash)
      math(EXPR number "0x${hash} % ${count}")
      file(RELATIVE_PATH path ${home} ${file})
      string(APPEND text_${folder}-${number} "#include \"${path}\"\n")
      list(APPEND batches ${folder}-${number})
    endforeach()
    list(REMOVE_DUPLICATES batches)
    foreach(batch ${batches})
      file(CONFIGURE OUTPUT ${home}/${batch}.cpp CONTENT "${text_${batch}}" @ONLY)
      list(APPEND sources ${home}/${batch}.cpp)
    endforeach()
  endforeach()
  set(${variable} ${sources} PARENT_SCOPE)
endfunction()

# Leaves a program out until somebody asks for it by name. Where each file is compiled alone, all of them are: that is
# what such a build is for.
function(vek_on_demand target)
  set_target_properties(${target} PROPERTIES EXCLUDE_FROM_ALL ${VEK_BATCHES})
endfunction()
