using System.Net;

namespace Tamberlyn.Session;

/// <summary>Limits how many passwords an address can try in one session. A player who has proven the password is not locked out by others behind the same router.</summary>
sealed class PasswordGuesses
{
    /// <summary>A few friends in one house can each mistype a few times.</summary>
    const int Burst = 10;
    const double SecondsPerGuess = 30;
    const int MaxKnownUsers = 10_000;

    readonly AddressRateLimiter limiter = new(SecondsPerGuess, Burst);
    readonly HashSet<string> knownUsers = [];

    /// <summary>Counts every attempt at first, so that parallel ones can't exceed the limit.</summary>
    public bool TryBegin(string userId, IPAddress address) => knownUsers.Contains(userId) || limiter.TryTake(address);

    public void OnCorrect(string userId, IPAddress address)
    {
        // A player who knows the password could come with any number of identities.
        if (knownUsers.Count >= MaxKnownUsers)
            knownUsers.Clear();
        if (knownUsers.Add(userId))
            limiter.Refund(address);
    }
}
