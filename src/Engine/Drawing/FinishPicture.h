#pragma once

namespace Corvane {

class Texture;

// Waits until the texture's file is decoded, if it has one. The device calls this before the first drawing.
void FinishPicture(const Texture& texture);

}  // namespace Corvane
