#pragma once
#include <string>

// Where things lie on this machine. Only one file is told, so that the compiler cache serves all others anywhere.
std::string ProjectFolder();
std::string ProtobufIncludes();
