#pragma once

namespace Corvane {

class Texture;

// For the device, before it draws a texture for the first time: waits until its file is decoded, where it has one.
void FinishPicture(const Texture& texture);

}  // namespace Corvane
