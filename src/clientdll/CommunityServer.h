#pragma once

#include <map>
#include <string>
#include <string_view>

#include "clientdll/Registered.h"
#include "clientdll/WebQuestions.h"

namespace Korrund {

using WebQuery = std::multimap<std::string, std::string>;
// the value of a query parameter; empty when it is missing
std::string ValueIn(const WebQuery& query, const std::string& name);

// The community service, which serves profiles and rankings without a login. COMMUNITY_PAGE("/profile/getclan",
// GetClan) lets `WebAnswer GetClan(World&, const WebQuery&)` answer that path.
struct CommunityPage {
    std::string_view path;
    WebAnswer (*answer)(World& world, const WebQuery& query);
};
#define COMMUNITY_PAGE(path, function) \
    static const ::Korrund::Registered<::Korrund::CommunityPage> page##function({path, function});

WebAnswer AnswerCommunityRequest(World& world, const std::string& path, const WebQuery& query);

}  // namespace Korrund
