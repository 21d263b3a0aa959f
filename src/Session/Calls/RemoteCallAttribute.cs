namespace Tamberlyn.Session;

/// <summary>
/// A partial method of a <see cref="NetworkBehaviour"/> that runs on other peers. Its body is the method <c>On{Name}</c> of the same class, with the
/// parameters that travel and, if it wants to know the sender, a <see cref="CallInfo"/> behind them.
/// A static call, in any partial class, takes a <see cref="Runner"/> first. A payload over 512 bytes is not sent and runs nowhere.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RemoteCallAttribute(To to) : Attribute
{
    public To To { get; } = to;

    /// <summary>Whose calls the receivers obey; those of others are dropped there.</summary>
    public From From { get; set; }

    /// <summary>A call to one player who is the caller itself is dropped instead of run at once.</summary>
    public bool ReceiversOnly { get; set; }
}

/// <summary>Where a remote call runs.</summary>
public enum To
{
    /// <summary>On every peer; at once on the caller's own, also when it is alone.</summary>
    All,

    /// <summary>On every peer but the caller's.</summary>
    Others,

    /// <summary>On that of the first <see cref="PlayerRef"/> parameter.</summary>
    Player,

    /// <summary>On that of the object's state authority.</summary>
    StateAuthority,

    /// <summary>On that of the object's input authority.</summary>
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
