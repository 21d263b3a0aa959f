namespace Tamberlyn.Session;

/// <summary>
/// Marks a partial method of a <see cref="NetworkBehaviour"/> as a remote procedure call (RPC). Its handler is the method <c>On{Name}</c> of the same
/// class, which takes the serialized parameters and an optional trailing <see cref="CallInfo"/>.
/// A static call can be in any partial class and takes a <see cref="Runner"/> first. A call over 512 bytes is neither sent nor run locally.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RemoteCallAttribute(To to) : Attribute
{
    public To To { get; } = to;

    /// <summary>Who may make the call. Receivers ignore it from any other sender.</summary>
    public From From { get; set; }

    /// <summary>If true, a call whose single target is the caller is dropped instead of run locally.</summary>
    public bool ReceiversOnly { get; set; }
}

/// <summary>Where a remote call runs.</summary>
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
}

/// <summary>Who may make a remote call.</summary>
public enum From
{
    Anyone,

    /// <summary>The input authority of the object.</summary>
    Owner,
    StateAuthority,
    Master,
}
