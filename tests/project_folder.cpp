/*
 * Hands out two folder paths that reach it as macros.
 */
#include "project_folder.h"

std::string ProjectFolder() { return PROJECT_FOLDER; }
std::string ProtobufIncludes() { return PROTOBUF_INCLUDES; }
