#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Animation/AnimationClip.h"

namespace Corvane {

ENUM(AnimatorValue, Trigger, Bool, Integer, Float)

// What an Animator plays: a file of content/animators.
//
//   <animator like="View">                                 has that table's states too, where it says nothing itself
//     <parameter name="damage" kind="Trigger"/>            Trigger, Bool, Integer or Float
//     <state name="Idle" loops="true">                     the first state is the one it starts in
//       <move part="glow" alpha="0.6 1" seconds="1.6" ease="Wave"/>
//       <go to="Hit" when="damage"/>
//     </state>
//     <state name="Hit">
//       <move part="bar text" x="-8 8" seconds="0.1"/>     from -8 to 8; one number: from where it is
//       <move each="stars" scale="0 1" start="0.1" seconds="0.2" apart="0.05"/>   its children, one after the other
//       <call at="0.1" message="ShowNumber" with="3"/>     the animated object's MESSAGES
//       <OnExitState methodToCall="Hide"/>                 an AnimatorHook
//       <go to="Idle" atEnd="true"/>
//     </state>
//     <go to="Gone" when="!alive lives&lt;1"/>             from every state, when all of it holds
//     <layer name="Light"> … </layer>                      states that play beside the others
//   </animator>
//
// A state lasts as long as its moves, or `seconds`; `speed` is a number or the name of a parameter. With `time`, that
// parameter says where in the state it is, from 0 to 1.
struct AnimatorTable {
    struct Parameter {
        std::string name;
        int nameHash = 0;
        AnimatorValue kind{};
        float value = 0;  // at the start
    };
    struct Condition {
        int parameter = 0;  // hash
        char compare = 0;   // '<', '>', '=', or 0: true when the parameter is set
        float value = 0;
        bool negated = false;
    };
    struct Way {
        int to = 0;  // hash
        std::vector<Condition> when;
        bool atEnd = false;
    };
    struct HookValue {
        std::string name, text;
    };
    struct Hook {
        std::string kind;
        std::vector<HookValue> values;
        std::string place;  // file and line, for messages
    };
    struct State {
        AnimationClip clip;
        float speed = 1;
        int speedParameter = 0, timeParameter = 0;
        std::vector<Way> ways;
        std::vector<Hook> hooks;
    };
    struct Layer {
        std::string name;
        std::vector<State> states;
        std::vector<Way> ways;  // from every state
        const State* Find(int nameHash) const;
    };

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;  // at least one

    // Throws an Error that names file and line.
    static std::shared_ptr<const AnimatorTable> Find(std::string_view name);
    static std::vector<std::string> Names();
};

}  // namespace Corvane
