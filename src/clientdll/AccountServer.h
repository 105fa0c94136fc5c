#pragma once

#include <map>
#include <string>

#include "clientdll/WebQuestions.h"

namespace Korrund {

// The account server: it knows which social identities belong to which user. `request` is one of "getplayerprofile",
// "getlogintoken", "extlink" and "extunlink". A refusal is a word.
WebAnswer AnswerAccountRequest(World& world, const std::string& request,
                               const std::multimap<std::string, std::string>& query);

}  // namespace Korrund
