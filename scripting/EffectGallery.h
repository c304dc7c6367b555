#pragma once

namespace quillow {

class Script;

// For whoever draws effects: each as a strip of moments, beside the others.
void AddEffectGallery(Script& script);

}  // namespace quillow
