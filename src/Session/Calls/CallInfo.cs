namespace Tamberlyn.Session;

/// <summary>Context passed to the handler of a remote call.</summary>
/// <param name="Runner">The runner that received the call; null when an unbound behaviour called itself.</param>
/// <param name="Sender">The calling player. The server fills this in, so it can't be spoofed.</param>
public readonly record struct CallInfo(Runner? Runner, PlayerRef Sender)
{
    /// <summary>True when the handler runs on the caller's own peer: inside the call, or on the echo of a <see cref="To.AllInOrder"/> call.</summary>
    public bool IsLocal => Runner is null || Sender == Runner.LocalPlayer;
}
