namespace Tamberlyn.Session;

/// <summary>
/// Marks a partial method of a <see cref="NetworkBehaviour"/> as a remote procedure call (RPC). Its handler is the method <c>On{Name}</c> of the same
/// class, which takes the serialized parameters and an optional trailing <see cref="CallInfo"/>.
/// A static call can be in any partial class and takes a <see cref="Runner"/> first. A call over 512 bytes is neither sent nor run locally.
/// Receivers also ignore a call with an argument outside its range: that of <see cref="InRangeAttribute"/> or <see cref="MaxLengthAttribute"/>, or the
/// default of its type (see <see cref="ArgumentRange"/>).
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RemoteCallAttribute(To to) : Attribute
{
    public To To { get; } = to;

    /// <summary>Who may make the call. Receivers ignore it from any other sender.</summary>
    public required From From { get; set; }

    /// <summary>How often one player may make the call. Further calls are ignored.</summary>
    public required Rate Rate { get; set; }

    /// <summary>If true, a call whose single target is the caller, or a <see cref="To.Nearby"/> call, does not run locally.</summary>
    public bool ReceiversOnly { get; set; }

    /// <summary>The range of a <see cref="To.Nearby"/> call, in blocks.</summary>
    public float Radius { get; set; } = 64;
}

/// <summary>Where a remote call runs. Receivers ignore a call that was not sent as declared.</summary>
public enum To
{
    /// <summary>On every peer. It runs immediately on the caller, also in single player.</summary>
    All,

    /// <summary>On every peer but the caller's.</summary>
    Others,

    /// <summary>On the player given by the first <see cref="PlayerRef"/> parameter.</summary>
    Player,

    /// <summary>On the object's state authority.</summary>
    StateAuthority,

    /// <summary>On the object's input authority.</summary>
    InputAuthority,

    Master,

    /// <summary>
    /// On every peer in the order in which the server relayed it. The caller runs it when the server's echo arrives, or at once without a server.
    /// </summary>
    AllInOrder,

    /// <summary>
    /// On the caller and on the players whose avatars are within <see cref="RemoteCallAttribute.Radius"/> of the object, or of a static call's
    /// first Vector3 or Vector3Int parameter. For transient effects, such as sounds.
    /// </summary>
    Nearby,
}

static class ToExtensions
{
    public static bool IsBroadcast(this To to) => to is To.All or To.Others or To.AllInOrder or To.Nearby;
}

/// <summary>Who may make a remote call.</summary>
public enum From
{
    Anyone,

    /// <summary>The input authority of the object.</summary>
    Owner,
    StateAuthority,
    Master,
    OwnerOrMaster,
}

/// <summary>
/// The calls per second that one sender may make, on average over <see cref="CallRateLimiter.BurstSeconds"/>. Honest play stays below a third of it;
/// the drive value "call-load" shows the highest share that was used.
/// </summary>
public enum Rate
{
    /// <summary>Once when joining, or now and then: requests that are answered, administration, rare events.</summary>
    Rare = 2,

    /// <summary>What a player does with a key or a click.</summary>
    Action = 20,

    /// <summary>What can happen in every frame, or for many objects at once.</summary>
    Frequent = 200,

    /// <summary>What the master sends about every creature, villager and bot.</summary>
    Crowd = 4000,
}
