namespace Tamberlyn.Session;

/// <summary>A player who asks to join, as passed to <see cref="IRunnerListener.OnJoinRequest"/> on the master.</summary>
public sealed class AdmissionRequest(string userId, string gameVersion, bool isPasswordCorrect, long addressId = 0)
{
    /// <summary>The player's <see cref="Identity.Id"/>, proven in the handshake.</summary>
    public string UserId { get; } = userId;

    /// <summary>The <see cref="StartOptions.GameVersion"/> that the player claims to run.</summary>
    public string GameVersion { get; } = gameVersion;

    /// <summary>Also true if the session has no password. If false, the player is refused even if no listener does so.</summary>
    public bool IsPasswordCorrect { get; } = isPasswordCorrect;

    /// <inheritdoc cref="Runner.GetAddressId"/>
    public long AddressId { get; } = addressId;

    /// <summary>Null unless a listener has refused the player.</summary>
    public StartResult? Refusal { get; private set; }

    /// <summary>Refuses the player, whose <see cref="Runner.Start"/> returns this reason and message. The first refusal counts.</summary>
    public void Refuse(string message, ShutdownReason reason = ShutdownReason.Refused)
    {
        ArgumentOutOfRangeException.ThrowIfEqual((int)reason, (int)ShutdownReason.Ok, nameof(reason));
        Refusal ??= new StartResult(reason, message);
    }
}
