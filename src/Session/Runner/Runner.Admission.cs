using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>Who the players are, and who may join and stay.</summary>
public sealed partial class Runner
{
    readonly Dictionary<PlayerRef, string> userIds = [];
    readonly Dictionary<PlayerRef, long> addressIds = [];
    Identity identity = null!;
    byte[] salt = [];
    byte[] passwordKey = [];

    /// <summary>Belongs to the player whom the next message from the server names.</summary>
    long nextAddressId;

    /// <summary>A player's proven <see cref="Identity.Id"/>, or null if there is no such player. Still available in <see cref="IRunnerListener.OnPlayerLeft"/>.</summary>
    public string? GetUserId(PlayerRef player) => userIds.GetValueOrDefault(player);

    /// <summary>
    /// The same number for all players with one internet address, for limits that an attacker can't evade with new identities. It doesn't reveal
    /// the address. Only the master knows it; for others, each player has a negative number. 0 for the local player.
    /// </summary>
    public long GetAddressId(PlayerRef player) => addressIds.GetValueOrDefault(player, player == LocalPlayer || player.IsNone ? 0 : -1L - player.RawId);

    /// <summary>Ends a player's connection at the server. The player receives the reason. Master only.</summary>
    public void Kick(PlayerRef player, string reason = "Removed by the host")
    {
        if (!IsMaster || player == LocalPlayer || Outbox is not { } outbox)
            return;
        var message = outbox.BeginMessage(MessageKind.Kick);
        outbox.WriteVarInt(player.RawId);
        WriteReasonText(outbox, reason);
        outbox.EndMessage(message);
    }

    static void WriteReasonText(WireWriter outbox, string text) => outbox.WriteCompactString(text[..Math.Min(text.Length, Protocol.MaxReasonLength)]);

    PlayerRef ReadPlayer(ref WireReader message)
    {
        var credential = PlayerCredential.Read(ref message);
        var player = new PlayerRef(credential.PlayerId);
        userIds[player] = credential.UserId;
        if (TakeAddressId() is not 0 and var addressId)
            addressIds[player] = addressId;
        return player;
    }

    long TakeAddressId()
    {
        var id = nextAddressId;
        nextAddressId = 0;
        return id;
    }

    /// <summary>Only the first challenge is answered, because each answer lets a fake host test one guess.</summary>
    void ReceivePasswordChallenge(ref WireReader message)
    {
        var sessionSalt = message.ReadBytes(PasswordAuth.SaltSize).ToArray();
        var challenge = message.ReadBytes(PasswordAuth.NumberSize).ToArray();
        if (!message.Failed && !IsRunning && salt.Length == 0)
            SendPasswordProof(connection!, salt = sessionSalt, challenge).Forget();
    }

    async Task SendPasswordProof(ServerConnection challenger, byte[] sessionSalt, byte[] challenge)
    {
        var key = await PasswordAuth.DeriveKey(options.Password, sessionSalt);
        var proof = await Task.Run(() => PasswordAuth.ComputeProof(key, sessionSalt, challenge, challenger.Channel!.ChannelBinding));
        if (connection != challenger || proof is null)
            return;
        // Keep the key: this peer needs it for the verifier if the session migrates to it.
        passwordKey = key;
        var message = connection.Outbox.BeginMessage(MessageKind.PasswordProof);
        connection.Outbox.WriteBytes(proof);
        connection.Outbox.EndMessage(message);
    }

    /// <summary>On the master: decides on a join request that the server has forwarded.</summary>
    void ReceiveAdmissionRequest(ref WireReader message)
    {
        var ticket = message.Read<long>();
        var userId = message.ReadUserId();
        var gameVersion = message.ReadCompactString(Protocol.MaxStringBytes);
        var isPasswordCorrect = message.Read<bool>();
        if (!message.IsFullyRead || !IsMaster)
            return;
        var refusal = DecideAdmission(new AdmissionRequest(userId, gameVersion, isPasswordCorrect, TakeAddressId()));
        if (Outbox is not { } outbox)
            return;
        var reply = outbox.BeginMessage(MessageKind.AdmissionResult);
        outbox.Write(ticket);
        outbox.Write(refusal?.Reason ?? ShutdownReason.Ok);
        WriteReasonText(outbox, refusal?.Message ?? "");
        outbox.EndMessage(reply);
    }

    StartResult? DecideAdmission(AdmissionRequest request)
    {
        foreach (var listener in listeners)
        {
            try
            {
                listener.OnJoinRequest(this, request);
            }
            catch (Exception error)
            {
                // A ban check that fails must not let the player in.
                Log.Exception(error);
                request.Refuse("The host could not check the join request", ShutdownReason.Error);
            }
        }
        if (!request.IsPasswordCorrect)
            request.Refuse("The password is wrong", ShutdownReason.AuthenticationFailed);
        return request.Refusal;
    }
}
