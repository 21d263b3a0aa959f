namespace Tamberlyn.Session;

/// <summary>The messages. Those from a player to the server and those from the server share a kind where they say the same.</summary>
enum MessageKind : byte
{
    // A visitor's wishes
    Watch = 1,
    Host,
    Join,
    Meet,
    Restore,
    Return,
    Answer,

    // The server about sessions
    Sessions = 16,
    Challenge,
    Entered,
    PlayerJoined,
    PlayerLeft,

    // The master about its session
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

    // These travel outside the ordered stream
    Places = 80,
    Chunk,
}
