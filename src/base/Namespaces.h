#pragma once

// Corvane is the engine, Korrund this game. The game uses the engine's names without their prefix; where a name exists
// in both, its own one counts.
namespace Corvane {}
namespace Korrund {
using namespace Corvane;
}
