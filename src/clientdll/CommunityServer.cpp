/*
 * Answers a community request by finding the page registered under exactly that path and calling
 * its function with the world; an unknown path gets a 404.
 */
#include "clientdll/CommunityServer.h"

namespace Korrund {

std::string ValueIn(const WebQuery& query, const std::string& name) {
    const auto found = query.find(name);
    return found == query.end() ? std::string() : found->second;
}

WebAnswer AnswerCommunityRequest(World& world, const std::string& path, const WebQuery& query) {
    for (const CommunityPage& page : Registered<CommunityPage>::All())
        if (page.path == path) return page.answer(world, query);
    return {404, "no such page"};
}

}  // namespace Korrund
