/*
 * Runs the states of a table on one object; each layer has its own state, time and ClipRun. Each
 * frame Animate hands the elapsed time to Advance, which steps the layers in turn: time moves on,
 * the clip is shown, due calls are made, hooks are told, and at most one way is followed. Calls
 * and hooks may play another state or set another table in the middle of this. Methods that go on
 * after them therefore keep a local copy of `playing_`, which holds the old data alive, and
 * compare `visit` to see whether the layer is still in the same state.
 */
#include "Engine/Animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "base/Error.h"

namespace Corvane {

// Disabled() comes first so that the exit hooks run while their components and the old table still
// exist. On an object that isn't active, the new table waits for the next Enabled().
void Animator::SetTable(std::shared_ptr<const AnimatorTable> table) {
    Disabled();
    if (playing_)
        for (const Hook& old : playing_->hooks)
            if (old.hook) old.hook->Destroy();
    playing_ = nullptr;
    if (!table) return;
    playing_ = std::make_shared<Playing>();
    playing_->table = table;
    playing_->layers.resize(table->layers.size());
    for (const AnimatorTable::Parameter& parameter : table->parameters) playing_->values.push_back(parameter.value);
    for (const AnimatorTable::Layer& layer : table->layers)
        for (const AnimatorTable::State& state : layer.states) AddHooks(state);
    if (IsActive()) Enabled();
}

void Animator::SetTable(std::string_view name) {
    SetTable(name == "none" ? nullptr : AnimatorTable::Find(name));
}

void Animator::AddHooks(const AnimatorTable::State& state) {
    for (const AnimatorTable::Hook& wanted : state.hooks) {
        const ElementKind& kind = *ElementKind::ByName(wanted.kind);
        Component& hook = kind.add(Object());
        // ReadHook has already checked that the kind exists, can be added and has these values.
        // Only the text can still be refused here, which is why the hook carries its place in the
        // file.
        for (const AnimatorTable::HookValue& value : wanted.values)
            if (!kind.Find(value.name)->set(hook, value.text, nullptr))
                throw Error(wanted.place + ": " + value.name + ": \"" + value.text + "\" is no value for it");
        playing_->hooks.push_back({&state, dynamic_cast<AnimatorHook*>(&hook)});
    }
}

Animator::Layer* Animator::At(int layer) const {
    const bool there = playing_ && layer >= 0 && layer < std::ssize(playing_->layers);
    return there ? &playing_->layers[static_cast<std::size_t>(layer)] : nullptr;
}

bool Animator::HasState(int state, int layer) const {
    return At(layer) && playing_->table->layers[static_cast<std::size_t>(layer)].Find(state);
}

AnimatorState Animator::State(int layer) const {
    const Layer* at = At(layer);
    if (!at || !at->state) return {};
    const AnimationClip& clip = at->state->clip;
    const float own = at->state->speedParameter ? Get(at->state->speedParameter) : at->state->speed;
    // A clip of 2 seconds at time 3 gives 1.5. A clip without length counts as played once, so
    // ways with `atEnd` are open to it from the start.
    return {clip.nameHash, clip.seconds > 0 ? at->time / clip.seconds : 1, clip.seconds, speed * own, clip.loops};
}

void Animator::Play(int state, int layer, float normalizedTime) {
    if (!HasState(state, layer)) return;
    const AnimatorTable::State& found = *playing_->table->layers[static_cast<std::size_t>(layer)].Find(state);
    Enter(layer, found, found.clip.seconds * normalizedTime);
}

void Animator::SetLayerOn(int layer, bool on) {
    Layer* at = At(layer);
    if (!at || at->on == on) return;
    at->on = on;
    // A layer that is off still moves its time, makes its calls and follows its ways in Step.
    // Switched on again, it therefore shows the point it has reached meanwhile, not the one where
    // it was switched off.
    if (at->state) on ? at->run.Show(at->time) : at->run.PutBack();
}

void Animator::Enabled() {
    if (!playing_) return;
    const auto playing = playing_;
    for (std::size_t i = 0; i < playing->layers.size(); i++) {
        const std::vector<AnimatorTable::State>& states = playing->table->layers[i].states;
        // A layer that has a state already keeps it; this is how a Play() made before the
        // switching on survives.
        if (!playing->layers[i].state && !states.empty()) Enter(static_cast<int>(i), states.front(), 0);
    }
}

void Animator::Disabled() {
    if (!playing_) return;
    const auto playing = playing_;
    for (std::size_t i = 0; i < playing->layers.size(); i++) Leave(static_cast<int>(i));
}

void Animator::Animate() {
    if (!paused) Advance(Clock::DeltaTime());
}

void Animator::Advance(float seconds) {
    if (!playing_) return;
    const auto playing = playing_;
    // Once a call or hook has set another table, the remaining indices belong to the old one, so
    // the loop ends.
    for (std::size_t i = 0; i < playing->layers.size() && playing == playing_; i++) Step(static_cast<int>(i), seconds);
}

// --- one layer

void Animator::Enter(int layer, const AnimatorTable::State& state, float time) {
    const auto playing = playing_;
    Leave(layer);
    // An exit hook may have set another table. `state` belongs to the old one and must not be
    // entered in the new.
    if (playing != playing_) return;
    Layer& at = *At(layer);
    at.state = &state;
    at.time = time;
    at.run = ClipRun(Object(), state.clip);
    if (at.on) at.run.Show(time);
    const int visit = ++at.visit;
    Tell(layer, &AnimatorHook::OnStateEnter);
    // Calls are due strictly after the given time, so -1 lets a call at 0 through. Entering a
    // state part of the way in makes no calls here, nor does a state that its own enter hook has
    // already left.
    if (at.visit == visit && time == 0) MakeCalls(layer, -1);
}

void Animator::Leave(int layer) {
    if (!At(layer)->state) return;
    const auto playing = playing_;
    Tell(layer, &AnimatorHook::OnStateExit);
    Layer& at = playing->layers[static_cast<std::size_t>(layer)];
    at.state = nullptr;
    // The clip's values stay on the object. The new number ends the loops of Tell and MakeCalls
    // that are still running for this state.
    at.visit++;
}

void Animator::Step(int layer, float seconds) {
    Layer& at = *At(layer);
    if (!at.state) return;
    const AnimationClip& clip = at.state->clip;
    const float before = at.time;
    const int visit = at.visit;
    // A time parameter of 0.25 puts a clip of 4 seconds at 1 second, whatever the speed.
    if (at.state->timeParameter)
        at.time = Get(at.state->timeParameter) * clip.seconds;
    else if (clip.loops || at.time < clip.seconds)
        at.time += seconds * State(layer).speed;
    if (at.time != before) {
        // The time of a looping clip isn't wrapped in the layer, so that State can count its
        // rounds. Only the shown time is: 5 seconds into a clip of 2 shows second 1.
        if (at.on) at.run.Show(clip.loops && clip.seconds > 0 ? std::fmod(at.time, clip.seconds) : at.time);
        MakeCalls(layer, before);
    }
    if (at.visit == visit) Tell(layer, &AnimatorHook::OnStateUpdate);
    // A state entered during this step has its ways checked in the next one.
    if (at.visit != visit) return;
    const AnimatorTable::State& state = *at.state;
    // The layer's ways go before the state's own, which are tried only if none of those was taken.
    if (!Follow(layer, playing_->table->layers[static_cast<std::size_t>(layer)].ways)) Follow(layer, state.ways);
}

void Animator::Tell(int layer, HookCall call) {
    const auto playing = playing_;
    const Layer& at = playing->layers[static_cast<std::size_t>(layer)];
    const int visit = at.visit;
    for (std::size_t i = 0; i < playing->hooks.size() && at.visit == visit; i++)
        if (const Hook& one = playing->hooks[i]; one.state == at.state && one.hook)
            (one.hook.Get()->*call)(*this, State(layer), layer);
}

void Animator::MakeCalls(int layer, float before) {
    if (!At(layer)->state) return;  // one of its moves has switched the object off
    const auto playing = playing_;
    const Layer& at = playing->layers[static_cast<std::size_t>(layer)];
    const int visit = at.visit;
    const AnimationClip& clip = at.state->clip;
    const auto stays = [&] { return at.visit == visit; };
    float to = at.time;
    // When a looping clip starts over, the span is split in two. With 2 seconds of length, going
    // from 1.9 to 2.1 makes the calls after 1.9 up to 2, then those from 0 up to 0.1; the -1
    // includes a call at 0.
    if (clip.loops && clip.seconds > 0 && before >= 0) {
        const bool startsOver = std::floor(to / clip.seconds) > std::floor(before / clip.seconds);
        before = std::fmod(before, clip.seconds);
        to = std::fmod(to, clip.seconds);
        if (startsOver) {
            clip.MakeCalls(&Object(), before, clip.seconds, stays);
            before = -1;
        }
    }
    clip.MakeCalls(&Object(), before, to, stays);
}

// --- parameters

const std::vector<AnimatorTable::Parameter>& Animator::Parameters() const {
    static const std::vector<AnimatorTable::Parameter> none;
    return playing_ ? playing_->table->parameters : none;
}

bool Animator::HasParameter(int parameter) const {
    return std::ranges::find(Parameters(), parameter, &AnimatorTable::Parameter::nameHash) != Parameters().end();
}

void Animator::Set(int parameter, float value) {
    // `values` has the order of the table's parameters, as SetTable filled it, so one index serves
    // both.
    for (std::size_t i = 0; i < Parameters().size(); i++)
        if (Parameters()[i].nameHash == parameter) playing_->values[i] = value;
}

float Animator::Get(int parameter) const {
    for (std::size_t i = 0; i < Parameters().size(); i++)
        if (Parameters()[i].nameHash == parameter) return playing_->values[i];
    return 0;
}

bool Animator::Holds(const AnimatorTable::Condition& condition) const {
    const float value = Get(condition.parameter);
    // "!alive" has no sign to compare with: at value 0 it doesn't hold, and the negation turns
    // that into true.
    const bool holds = condition.compare == '<'   ? value < condition.value
                       : condition.compare == '>' ? value > condition.value
                       : condition.compare == '=' ? value == condition.value
                                                  : value != 0;
    return holds != condition.negated;
}

bool Animator::Follow(int layer, const std::vector<AnimatorTable::Way>& ways) {
    const AnimatorState state = State(layer);
    for (const AnimatorTable::Way& way : ways) {
        if (way.atEnd && state.normalizedTime < 1) continue;
        if (!std::ranges::all_of(way.when, [this](const auto& condition) { return Holds(condition); })) continue;
        // Only the way that is taken uses up its triggers. This happens before Play(), so the
        // hooks and calls of the new state find them reset.
        for (const AnimatorTable::Condition& used : way.when)
            for (const AnimatorTable::Parameter& parameter : Parameters())
                if (parameter.nameHash == used.parameter && parameter.kind == AnimatorValue::Trigger)
                    ResetTrigger(parameter.nameHash);
        Play(way.to, layer);
        return true;
    }
    return false;
}

namespace {

const ElementAttribute animatorAttribute("animator", [](SceneObject& object, std::string_view name) {
    object.GetOrAdd<Animator>().SetTable(name);
    return true;
});

}  // namespace

ELEMENT(Animator).Value("speed", &Animator::speed);

}  // namespace Corvane
