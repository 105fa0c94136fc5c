#pragma once

#include <map>
#include <string>
#include <string_view>

#include "clientdll/Registered.h"
#include "clientdll/WebQuestions.h"

namespace Korrund {

using WebQuery = std::multimap<std::string, std::string>;
std::string ValueIn(const WebQuery& query, const std::string& name);  // empty when it has none

// The community service tells anybody of profiles and rankings. COMMUNITY_PAGE("/profile/getclan", GetClan) lets
// `WebAnswer GetClan(World&, const WebQuery&)` answer that path.
struct CommunityPage {
    std::string_view path;
    WebAnswer (*answer)(World& world, const WebQuery& query);
};
#define COMMUNITY_PAGE(path, function) \
    static const ::Korrund::Registered<::Korrund::CommunityPage> page##function({path, function});

WebAnswer AnswerCommunityRequest(World& world, const std::string& path, const WebQuery& query);

}  // namespace Korrund
