namespace Tamberlyn.Session;

/// <summary>A client's request to create, join, restore or rejoin a session.</summary>
/// <param name="Verifier">What the server checks passwords against; empty unless the request creates a session that has one.</param>
/// <param name="Credentials">Host migration only: the sender's own credential, followed in a restore request by those of the players expected to rejoin.</param>
sealed record JoinRequest(MessageKind Kind, SessionInfo Session, byte[] Salt, byte[] Verifier, uint CallFingerprint, string GameVersion, List<PlayerCredential> Credentials);

/// <summary>A player id with the id of the identity that it belongs to.</summary>
readonly record struct PlayerCredential(int PlayerId, string UserId)
{
    public static PlayerCredential Read(ref WireReader reader) => new(reader.ReadVarInt(Protocol.MaxPlayerId), reader.ReadUserId());

    public void Write(WireWriter writer)
    {
        writer.WriteVarInt(PlayerId);
        writer.WriteUserId(UserId);
    }
}
