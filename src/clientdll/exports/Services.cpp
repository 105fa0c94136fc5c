#include "clientdll/Library.h"
#include "clientdll/LocalServer.h"

const char* LocalServices() {
    return Korrund::Guarded([] { return Korrund::LocalServer::Get().Address().c_str(); });
}
