#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// Seals what the hosts hand out, such as receipts and proofs of login, and knows its own seals again after a restart.
class Notary {
public:
    using Statement = std::vector<std::string>;  // what kind of thing it is, then all that mustn't be changed

    explicit Notary(const std::filesystem::path& secretFile);  // made at the first start; throws when it can't be

    std::string Seal(const Statement& statement) const;
    bool IsSealed(const Statement& statement, std::string_view seal) const;

private:
    std::string secret;
};
