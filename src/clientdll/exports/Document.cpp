/*
 * Lets the front end read, change and watch the connection's JSON document by path. The two
 * searches give an empty text for a null argument or before the start, while the changes go
 * straight to TheConnection, which throws then.
 */
#include "clientdll/Library.h"

using namespace Korrund;

const char* JsonDocFind(const char* path) {
    return Guarded([&] { return Returned(path && IsStarted() ? TheConnection().document.Find(path) : ""); });
}

const char* JsonDocFindInArray(const char* path, const char* member) {
    return Guarded([&] {
        return Returned(path && member && IsStarted() ? TheConnection().document.FindInArray(path, member) : "");
    });
}

DllFlag JsonDocSet(const char* path, const char* json, std::uint32_t* alreadyExists) {
    return Guarded([&] {
        const bool existed = TheConnection().document.Set(path ? path : "", json ? json : "");
        // The return value tells that the call succeeded; whether the path was there before goes
        // only into this optional output.
        if (alreadyExists) *alreadyExists = existed;
        return true;
    });
}

DllFlag JsonDocErease(const char* path) {
    return Guarded([&] { return path && TheConnection().document.Erase(path); });
}

DllFlag JsonDocAddListener(const char* path, DllDocumentCallback callback) {
    return Guarded([&] { return path && TheConnection().document.AddListener(path, callback); });
}

void JsonDocRemListener(const char* path, DllDocumentCallback callback) {
    Guarded([&] {
        if (path && IsStarted()) TheConnection().document.RemoveListener(path, callback);
    });
}
