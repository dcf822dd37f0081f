#pragma once
#include <string>

// Folders on this machine. Only one source is compiled with them, so the compiler cache serves all others anywhere.
std::string ProjectFolder();
std::string ProtobufIncludes();
