# Fuzz targets: vek_fuzz(name sources…) builds tests/fuzz/name.cpp with the sources that it guides itself through, and
# starts from the samples in tests/fuzz/seeds/name/.
#   ninja -C build/sanitized fuzz         a short run of each, always the same one
#   build/sanitized/fuzz_tables -jobs=8   a long one
add_custom_target(fuzz)
function(vek_fuzz name)
  add_executable(fuzz_${name} tests/fuzz/${name}.cpp ${ARGN})
  vek_on_demand(fuzz_${name})
  target_compile_options(fuzz_${name} PRIVATE -include ${CMAKE_SOURCE_DIR}/cmake/precompiled/game.h -fsanitize=fuzzer)
  target_link_options(fuzz_${name} PRIVATE -fsanitize=fuzzer)
  target_link_libraries(fuzz_${name} PRIVATE vek_base ${VEK_LIBRARIES})
  file(GLOB samples CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/fuzz/seeds/${name}/*)
  list(JOIN samples "," samples)
  add_custom_target(run_fuzz_${name} DEPENDS fuzz_${name}
    COMMAND fuzz_${name} -seed=1 -runs=100000 -timeout=5 -rss_limit_mb=1000 -max_len=4096 -verbosity=0
            -artifact_prefix=failed-${name}- -seed_inputs=${samples})
  add_dependencies(fuzz run_fuzz_${name})
endfunction()

vek_fuzz(tables src/config/data_list.cpp src/config/data_list_manager.cpp src/config/rapid_xml.cpp)
vek_fuzz(frames src/net/frame.cpp)
vek_fuzz(messages src/net/wire.cpp ${VEK_GENERATED}/net/messages/actors.cpp ${VEK_GENERATED}/net/messages/barrack.cpp
         ${VEK_GENERATED}/net/messages/broadcasts.cpp ${VEK_GENERATED}/net/messages/character.cpp
         ${VEK_GENERATED}/net/messages/chat.cpp ${VEK_GENERATED}/net/messages/combat.cpp
         ${VEK_GENERATED}/net/messages/records.cpp)
vek_fuzz(updater src/resources/lz4_util.cpp src/resources/xml_parser.cpp)
