/*
 * Sets how the one LocalServer that all phones of this process reach answers downloads: the
 * trouble of its first server and its speed. Both are plain fields that keep their value until the
 * next command.
 */
#include "base/Error.h"
#include "clientdll/Command.h"
#include "clientdll/LocalServer.h"

namespace Korrund {
namespace {

void SetMirror(Connection&, std::string_view how) {
    using Trouble = LocalServer::Trouble;
    constexpr std::pair<std::string_view, Trouble> ways[] = {
        {"fine", Trouble::None}, {"off", Trouble::Off}, {"cut", Trouble::Cut}, {"damaged", Trouble::Damaged}};
    for (const auto& [name, trouble] : ways)
        if (how == name) {
            LocalServer::Get().trouble = trouble;
            return;
        }
    throw Error("the mirror's state must be fine, off, cut or damaged");
}
COMMAND("mirror", "fine, off, cut or damaged: how the first server of downloadable content answers", SetMirror)

void SetBandwidth(Connection&, std::string_view kilobytes) {
    // A kilobyte counts as 1000 bytes, and the product is cut to a whole number: 1.5 gives 1500.
    LocalServer::Get().bandwidth = static_cast<int>(NumberFrom(kilobytes) * 1000);
}
COMMAND("bandwidth", "KB: a second, for each download of content; 0 is as fast as it goes", SetBandwidth)

}  // namespace
}  // namespace Korrund
