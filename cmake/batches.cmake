# Most of a file's compile time goes into the headers that its neighbours read too, so the files of a folder are
# compiled together, about eight at a time. A name that is private to a file must therefore be unique in its folder.
# A file's batch follows from a hash of its name and batches name their files by relative paths: a new file leaves the
# other batches as they are, and the compiler cache hits across work trees.
option(VEK_BATCHES "Compile the files of a folder in batches" ON)

# Replaces the files in the list `variable` by their batches. Without batches the files stay, and each large folder is
# compiled as a whole beside them: so private names that clash are found before a new file brings them into one batch.
function(vek_batch target variable)
  set(sources)
  set(folders)
  foreach(file ${${variable}})
    # Compiled alone are: files that would affect the following ones; files with flags of their own; the features of the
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
  set(written)
  foreach(folder ${folders})
    list(LENGTH in_${folder} files)
    set(count 1)  # a power of two, so that it seldom changes
    set(room 12)
    if(NOT VEK_BATCHES)
      if(files LESS_EQUAL room)
        continue()  # with batches it is compiled as a whole anyway
      endif()
      set(room ${files})
    endif()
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
      list(APPEND written ${home}/${batch}.cpp)
    endforeach()
  endforeach()
  if(VEK_BATCHES)
    set(${variable} ${sources} ${written} PARENT_SCOPE)
  elseif(written)
    add_library(${target}_folders OBJECT ${written})
    target_compile_options(${target}_folders PRIVATE $<TARGET_PROPERTY:${target},COMPILE_OPTIONS>)
    target_include_directories(${target}_folders PRIVATE $<TARGET_PROPERTY:${target},INCLUDE_DIRECTORIES>)
    target_link_libraries(${target}_folders PRIVATE $<TARGET_PROPERTY:${target},LINK_LIBRARIES>)
    add_dependencies(${target}_folders vek_messages)
  endif()
endfunction()

# Leaves a program out until somebody asks for it by name. Where each file is compiled alone, all of them are: that is
# what such a build is for.
function(vek_on_demand target)
  set_target_properties(${target} PROPERTIES EXCLUDE_FROM_ALL ${VEK_BATCHES})
endfunction()
