#pragma once
#include <filesystem>
#include <optional>
#include <vector>

#include "practice/stream.h"
#include "practice/world.h"

namespace practice {

class World;

// What a feature answers under a path of its own:   const WebService faces("face/", ServeFace);
class WebService {
 public:
  struct Request {
    bool post = false;
    std::string_view query, body;
    std::string_view Field(std::string_view name) const;  // of the query, or of the form that is posted
  };
  using Answer = std::optional<std::string> (*)(World&, const Request&);  // empty: there is no such thing
  WebService(std::string path, Answer answer);
};

// Answers one request, by its service, at the till or with the first file of that name in the folders, and hangs up.
void AnswerHttp(std::shared_ptr<Stream> stream, World& world, const std::vector<std::filesystem::path>& folders);

}  // namespace practice
