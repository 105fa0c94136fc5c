#pragma once

#include <map>
#include <string>

#include "clientdll/WebQuestions.h"

namespace Korrund {

// The account server, which knows the social identities of each user. `request` is one of "getplayerprofile",
// "getlogintoken", "extlink" and "extunlink". A refusal is an error word.
WebAnswer AnswerAccountRequest(World& world, const std::string& request,
                               const std::multimap<std::string, std::string>& query);

}  // namespace Korrund
