namespace Tamberlyn.Session;

/// <summary>How a start ended.</summary>
/// <param name="Message">What to tell the player beyond the reason; may be empty.</param>
public sealed record StartResult(ShutdownReason Reason, string Message = "")
{
    public bool IsOk => Reason is ShutdownReason.Ok;
}
