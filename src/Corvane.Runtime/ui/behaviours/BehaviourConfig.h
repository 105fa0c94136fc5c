#pragma once

#include <string_view>
#include <vector>

#include "Corvane.Runtime/foundation/VisualEvent.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Corvane.Runtime/ui/behaviours/StateBehaviour.h"

namespace Corvane {

// Data for states and visual events, by name. Scene files write it as "Opened=Chest/Idle Button.onClick=…"; an empty
// value stands for empty data.
template <class Data>
struct BehaviourConfig {
    struct StateConfig {
        int stateHash;
        Data data;
    };
    std::vector<StateConfig> states;

    const Data* Find(int stateHash) const {  // the first entry with that hash
        for (const StateConfig& state : states)
            if (state.stateHash == stateHash) return &state.data;
        return nullptr;
    }
};

// `make` converts the written value into data.
template <class Data, class Make>
bool ReadConfig(std::string_view text, BehaviourConfig<Data>& config, const Make& make) {
    while (!text.empty()) {
        const std::string_view one = text.substr(0, text.find(' '));
        text.remove_prefix(std::min(one.size() + 1, text.size()));
        if (one.empty()) continue;
        const std::size_t sign = one.find('=');
        if (sign == std::string_view::npos) return false;
        const std::string_view value = one.substr(sign + 1);
        config.states.push_back({GenerateNameHash(one.substr(0, sign)), value.empty() ? Data() : make(value)});
    }
    return true;
}

// Base of behaviours with data for states and visual events: a pointer, which may be null.
template <class Data>
class ConfigurableBehaviour : public StateBehaviour, public IVisualEventHandler {
public:
    BehaviourConfig<Data> configuration;

    float GetDuration(int stateHash) final {
        const Data* data = configuration.Find(stateHash);
        return data && *data ? DurationOf(*data) : 0;
    }
    void OnEnterState(int stateHash) final {
        if (const Data* data = Usable(stateHash)) {
            activeStateData_ = *data;
            Enter(*data);
        }
    }
    void OnExitState(int) final {
        if (activeStateData_) Exit(std::exchange(activeStateData_, nullptr));
    }
    void OnVisualEvent(int eventHash) final {
        if (const Data* data = Usable(eventHash)) Answer(*data);
    }

protected:
    explicit ConfigurableBehaviour(bool allowNull) : allowNull_(allowNull) {}

    virtual void Enter(const Data& data) = 0;
    virtual void Exit(const Data&) {}
    virtual void Answer(const Data& data) = 0;  // called for a visual event
    virtual float DurationOf(const Data&) const { return 0; }

private:
    const Data* Usable(int hash) const {
        const Data* data = configuration.Find(hash);
        return data && (*data || allowNull_) ? data : nullptr;
    }

    const bool allowNull_;
    Data activeStateData_{};
};

}  // namespace Corvane
