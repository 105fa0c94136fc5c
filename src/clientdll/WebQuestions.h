#pragma once

#include <functional>
#include <future>
#include <memory>
#include <string>
#include <vector>

namespace Korrund {

class World;

struct WebAnswer {
    int status = 503;  // 503: the world can't be reached
    std::string text;
    double seconds = 0;  // delay of the answer
};

// Passes web requests from the local server's threads to the world, which answers in the phone's next frame.
class WebQuestions {
public:
    using Question = std::function<WebAnswer(World& world)>;
    struct Pending {
        Question question;
        std::promise<WebAnswer> answer;  // if it is destroyed without an answer, the waiting thread gets an exception
    };

    static WebAnswer Ask(Question question);  // called on a thread of the server; waits for the answer
    static std::vector<std::shared_ptr<Pending>> Take();
};

}  // namespace Korrund
