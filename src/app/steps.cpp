/*
 * Builds one list of named functions per moment from steps.inc, on the first request, and runs a
 * moment's list in the order that steps.inc gives.
 */
#include "app/steps.h"

#include <array>

#include "base/log.h"

std::vector<NamedStep>& StepsOf(Moment moment) {
  static auto all = [] {
    std::array<std::vector<NamedStep>, static_cast<std::size_t>(Moment::Count)> steps;
#define STEP(moment, name) \
  steps[static_cast<std::size_t>(Moment::moment)].push_back({#moment "::" #name, ::moment::name});
#include "app/steps.inc"
#undef STEP
    return steps;
  }();
  return all[static_cast<std::size_t>(moment)];
}

void RunSteps(Moment moment) {
  for (const NamedStep& step : StepsOf(moment)) Guarded(step.name, step.run);
}
