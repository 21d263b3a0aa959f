namespace Tamberlyn.Session;

/// <summary>What the body of a remote call learns about it.</summary>
/// <param name="Runner">The runner it arrived on; null when an unbound component called itself.</param>
/// <param name="Sender">The caller, as the server vouches for it.</param>
public readonly record struct CallInfo(Runner? Runner, PlayerRef Sender)
{
    /// <summary>The body runs inside the caller's own call.</summary>
    public bool IsLocal => Runner is null || Sender == Runner.LocalPlayer;
}
