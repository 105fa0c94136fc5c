#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "Tovrenn.Contract/clientdll.h"

namespace Korrund {

// The state of the game as one JSON document, addressed by paths ("/game/player/quests/0"), and its listeners.
class Document {
public:
    Document();
    ~Document();

    std::string Find(std::string_view path) const;  // the node as JSON; empty when there is none
    // The value with that name in a list of named values: [{"FtueComplete": {…}}, …].
    std::string FindInArray(std::string_view path, std::string_view name) const;

    // Sets the value and creates missing parents. Listeners hear of differences at the next Notify(). Returns whether
    // the path had a value before. Throws an Error for invalid JSON, or when the path leads through a plain value.
    bool Set(std::string_view path, std::string_view json);
    bool Erase(std::string_view path);
    // Sets a value without notifying listeners: its users read it as a whole.
    void Begin(std::string_view path, std::string_view json);

    bool AddListener(std::string_view path, DllDocumentCallback callback);
    void RemoveListener(std::string_view path, DllDocumentCallback callback);
    void Notify();

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace Korrund
