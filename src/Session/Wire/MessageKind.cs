namespace Tamberlyn.Session;

/// <summary>Message types. Messages with the same meaning use the same kind in both directions.</summary>
enum MessageKind : byte
{
    // Client requests
    SubscribeToList = 1,
    Host,
    Join,
    JoinOrCreate,
    Restore,
    Rejoin,
    PasswordProof,

    // Session events from the server
    SessionList = 16,
    PasswordChallenge,
    JoinAccepted,
    PlayerJoined,
    PlayerLeft,
    AdmissionRequest,
    Responsiveness,

    /// <summary>To the master only, about the player whom the next message names. Other versions may neither send nor read it.</summary>
    AddressId,

    // Session control by the master
    SessionUpdate = 32,
    AdmissionResult,
    Kick,

    // Objects
    Spawn = 48,
    Despawn,
    State,
    StateAuthority,
    InputAuthority,
    RestPose,
    RestoreComplete,
    AuthorityRequest,

    Call = 64,
    Block,
    BlockPolicy,

    // The first byte of an unreliable packet
    Poses = 80,
    Voice,
}
