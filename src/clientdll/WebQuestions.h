#pragma once

#include <functional>
#include <future>
#include <memory>
#include <string>
#include <vector>

namespace Korrund {

class World;

struct WebAnswer {
    int status = 503;  // the world can't be reached
    std::string text;
    double seconds = 0;  // that it is held back
};

// What web requests ask of the world. They come on the local server's threads; the world answers in the phone's next
// frame, as it does with everything else.
class WebQuestions {
public:
    using Question = std::function<WebAnswer(World& world)>;
    struct Pending {
        Question question;
        std::promise<WebAnswer> answer;  // given up without one, it tells so
    };

    static WebAnswer Ask(Question question);  // from a thread of the server; waits for the answer
    static std::vector<std::shared_ptr<Pending>> Take();
};

}  // namespace Korrund
