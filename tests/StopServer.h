#pragma once

#include <httplib.h>

#include <thread>

namespace Corvane {

// Before the server's thread listens, stop() has no effect, and the thread would never end.
inline void StopServer(httplib::Server& server) {
    while (!server.is_running()) std::this_thread::yield();
    server.stop();
}

}  // namespace Corvane
