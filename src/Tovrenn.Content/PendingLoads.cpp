#include "Tovrenn.Content/PendingLoads.h"

#include "base/Text.h"

namespace Korrund {

void PendingLoads::Load(std::string_view folder, std::string_view id, ContentInstancier::PooledCallback callback) {
    // Drops tokens that the pools have released, because their request was answered.
    std::erase_if(tokens_, [](const ContentInstancier::Token& token) { return token.use_count() == 1; });
    if (auto token = ContentPools::Take(std::string(folder) + LowerCase(id), std::move(callback)))
        tokens_.push_back(std::move(token));
}

void PendingLoads::Cancel() {
    for (const ContentInstancier::Token& token : tokens_) token->Cancel();
    tokens_.clear();
}

}  // namespace Korrund
