# The structs and tables of all messages are written from src/net/messages/*.proto while building.
find_path(PROTOBUF_INCLUDES google/protobuf/descriptor.proto REQUIRED)
add_executable(message_generator tools/message_generator/main.cpp)
target_compile_definitions(message_generator PRIVATE PROTOBUF_INCLUDES="${PROTOBUF_INCLUDES}")
target_link_libraries(message_generator PRIVATE protobuf)

file(GLOB schemas CONFIGURE_DEPENDS src/net/messages/*.proto)
set(VEK_GENERATED ${CMAKE_BINARY_DIR}/generated)
set(messages ${VEK_GENERATED}/net/messages)
set(written ${messages}/all.h ${messages}/all.inc ${messages}/costly.inc
            ${messages}/written.inc)
foreach(schema ${schemas})
  get_filename_component(name ${schema} NAME_WE)
  if(NOT name STREQUAL options)
    list(APPEND written ${messages}/${name}.h ${messages}/${name}.cpp)
  endif()
endforeach()
add_custom_command(OUTPUT ${written}  # the command names all schemas, so that it also runs when one has gone
  COMMAND message_generator ${messages} ${schemas}
  DEPENDS message_generator ${schemas} COMMENT "Writing the messages")
include_directories(${VEK_GENERATED})

# The messages and their codec are a library of their own, which the practice server shares. The game brings it along.
add_library(vek_messages OBJECT ${written} src/net/wire.cpp)
target_compile_options(vek_messages PRIVATE ${VEK_PCH_game})
target_sources(vek_game INTERFACE $<TARGET_OBJECTS:vek_messages>)
add_dependencies(vek_game vek_messages)
