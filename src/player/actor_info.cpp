#include "player/actor_info.h"

bool Actor_Info::CheckGender(std::string_view job, int sexLimit) {
  return sexLimit == 2 || (sexLimit == 0 && job.ends_with('2')) || (sexLimit == 1 && !job.ends_with('2'));
}
