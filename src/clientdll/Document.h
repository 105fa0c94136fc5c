#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "Tovrenn.Contract/clientdll.h"

namespace Korrund {

// The state of the game as one JSON document, addressed by paths ("/game/player/quests/0"), and who listens to it.
class Document {
public:
    Document();
    ~Document();

    std::string Find(std::string_view path) const;  // JSON; empty when there is nothing
    // The value that is called `name` in a list of named values: [{"FtueComplete": {…}}, …].
    std::string FindInArray(std::string_view path, std::string_view name) const;

    // Puts a value, with the objects that lead to it. What really differs is told at the next Notify(). Answers whether
    // there was one. An Error when the text isn't JSON or the path leads through something that holds nothing.
    bool Set(std::string_view path, std::string_view json);
    bool Erase(std::string_view path);
    // Puts a value that nobody is told of: whoever needs it reads it whole.
    void Begin(std::string_view path, std::string_view json);

    bool AddListener(std::string_view path, DllDocumentCallback callback);
    void RemoveListener(std::string_view path, DllDocumentCallback callback);
    void Notify();

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace Korrund
