namespace Tamberlyn.Session;

/// <summary>Message types. Messages with the same meaning use the same kind in both directions.</summary>
enum MessageKind : byte
{
    // Client requests
    Watch = 1,
    Host,
    Join,
    Meet,
    Restore,
    Return,
    Answer,

    // Session events from the server
    Sessions = 16,
    Challenge,
    Entered,
    PlayerJoined,
    PlayerLeft,

    // Session control by the master
    Session = 32,
    Verdict,
    Kick,

    // Objects
    Spawn = 48,
    Despawn,
    State,
    StateAuthority,
    InputAuthority,
    Rest,
    Complete,

    Call = 64,
    Received,

    // Sent outside the reliable ordered channel
    Places = 80,
    Chunk,
}
