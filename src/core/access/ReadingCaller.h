#pragma once

// What the screens that open priced items do differently.
struct ReadingCaller
{
    enum class Prices {
        InRecord,
        // The service is asked. The waiting sign shows meanwhile only for a reader with an account.
        Asked,
        // The same, always behind the sign.
        AskedBehindSign,
    };
    enum class Login { ThroughPager, Direct };
    enum class Recharge { ThroughPager, ThroughArticle, OwnNavigation };

    Prices prices = Prices::InRecord;
    Login login = Login::Direct;
    Recharge recharge = Recharge::ThroughPager;
    bool freeAtPriceZero = false;     // otherwise the reader is asked to pay nothing
    bool namesMissingAccount = false; // a payer without a coin account is told so
    bool toastBeforeOpening = false;
};

namespace ReadingCallers {

using Prices = ReadingCaller::Prices;
using Login = ReadingCaller::Login;
using Recharge = ReadingCaller::Recharge;

inline constexpr ReadingCaller listPage{.login = Login::ThroughPager, .namesMissingAccount = true};
inline constexpr ReadingCaller cardPage{.login = Login::ThroughPager, .freeAtPriceZero = true};
inline constexpr ReadingCaller photoSetPage{.login = Login::ThroughPager};
inline constexpr ReadingCaller search{.recharge = Recharge::OwnNavigation};
inline constexpr ReadingCaller authorPage{.recharge = Recharge::OwnNavigation, .freeAtPriceZero = true};
inline constexpr ReadingCaller recommendedSets{.prices = Prices::Asked,
                                               .recharge = Recharge::OwnNavigation,
                                               .freeAtPriceZero = true,
                                               .toastBeforeOpening = true};
inline constexpr ReadingCaller recommendedReading{
    .prices = Prices::AskedBehindSign, .recharge = Recharge::ThroughArticle, .freeAtPriceZero = true};
inline constexpr ReadingCaller nobody{};

} // namespace ReadingCallers
