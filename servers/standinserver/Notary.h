#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// Signs what the hosts hand out, such as receipts and proofs of login, and still recognizes its own seals after a restart.
class Notary {
public:
    using Statement = std::vector<std::string>;  // what kind of thing it is, then everything that mustn't be altered

    explicit Notary(const std::filesystem::path& secretFile);  // created at the first start; throws if that fails

    std::string Seal(const Statement& statement) const;
    bool IsSealed(const Statement& statement, std::string_view seal) const;

private:
    std::string secret;
};
