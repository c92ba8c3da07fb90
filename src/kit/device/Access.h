#pragma once

// Whether people let the app at the album or the camera. A desktop asks nobody: only tests keep the app out.
enum class Access {
    NotDetermined, // nobody was asked yet: the app may go on
    Restricted,    // by whoever looks after the phone; its user cannot change that
    Denied,
    Authorized,
};

constexpr bool letsIn(Access access)
{
    return access == Access::NotDetermined || access == Access::Authorized;
}
