namespace Tamberlyn.Session;

/// <summary>A client's request to create, join, restore or rejoin a session.</summary>
/// <param name="Credentials">Host migration only: the sender's own credential, followed in a restore request by those of the players expected to rejoin.</param>
sealed record JoinRequest(MessageKind Kind, SessionInfo Session, byte[] Salt, uint CallFingerprint, List<PlayerCredential> Credentials);

/// <summary>A player id with its rejoin token (for the sender itself) or the token's hash (for other players).</summary>
readonly record struct PlayerCredential(int PlayerId, byte[] TokenOrHash);
