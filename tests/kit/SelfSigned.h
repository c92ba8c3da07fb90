#pragma once

#include <QByteArray>

// A key and its certificate for 127.0.0.1, made for tests: nobody vouches for it, and it is valid at any
// time.
inline const QByteArray selfSigned = R"(-----BEGIN PRIVATE KEY-----
MIGHAgEAMBMGByqGSM49AgEGCCqGSM49AwEHBG0wawIBAQQgNBoDkNfyRZhI7w9c
/kNVPf2Odz0P3S2D8Pbh6+H2/8WhRANCAAT9mT1vo0jHXqFEu8vqfW4s+mVAne+8
vWZ3f1VwLZ9cKwpqnKGepn2kJejOTOnZzVuROWkKHGAWtKhxu+060Drg
-----END PRIVATE KEY-----
-----BEGIN CERTIFICATE-----
MIIBXjCCAQSgAwIBAgIUdaCba4biUFhXxb2djFg//cgt1+MwCgYIKoZIzj0EAwIw
FDESMBAGA1UEAwwJMTI3LjAuMC4xMCAXDTcwMDEwMTAwMDAwMFoYDzk5OTkxMjMx
MjM1OTU5WjAUMRIwEAYDVQQDDAkxMjcuMC4wLjEwWTATBgcqhkjOPQIBBggqhkjO
PQMBBwNCAAT9mT1vo0jHXqFEu8vqfW4s+mVAne+8vWZ3f1VwLZ9cKwpqnKGepn2k
JejOTOnZzVuROWkKHGAWtKhxu+060DrgozIwMDAdBgNVHQ4EFgQUpbu+WZ3CGAbs
5SCS/mNK4k7aJqswDwYDVR0TAQH/BAUwAwEB/zAKBggqhkjOPQQDAgNIADBFAiEA
qpt7/XHMvtRCzA+tgq8DmQkWfHMIplSj8+3+V838o5YCIHcqQUMH/NAaRny9zygQ
DlUJlu1wMUJbi0L/gW3bTOgi
-----END CERTIFICATE-----
)";
