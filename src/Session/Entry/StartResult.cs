namespace Tamberlyn.Session;

/// <summary>The outcome of starting a runner or connecting to a session list.</summary>
/// <param name="Message">Details to show to the player; may be empty.</param>
public sealed record StartResult(ShutdownReason Reason, string Message = "")
{
    public bool IsOk => Reason is ShutdownReason.Ok;
}
