using System.Collections;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// The networked object of a simulated player. The master moves it, and a <see cref="NetworkTransform"/> carries that to the other peers.
/// It has no input authority and is no <see cref="PlayerEntity"/>, so it has none of a player's rights.
/// </summary>
public sealed partial class BotController : NetworkBehaviour
{
    public const string TemplatePath = "Prefabs/Characters/Bot";

    const int MaxNameLength = 32;

    /// <summary>A request is repeated, because the master may change before it answers.</summary>
    const float RequestRetrySeconds = 3;

    /// <summary>Only the health and whether it is under water are used.</summary>
    public readonly PlayerStateData stateData = new();
    public BotDescriptor descriptor = null!;
    public BotMemory memory = null!;
    public BotPhase phase = null!;

    /// <summary>Null until this peer simulates the bot.</summary>
    AgentView? view;

    /// <summary>Whether the name and the look are final: drawn on the master, or received from it.</summary>
    public bool HasIdentity { get; private set; }

    public static void RegisterTemplate() => Template.Register(TemplatePath, static () =>
    {
        var root = new SceneObject("Bot");
        root.Add<BotController>().BuildModel();
        root.Add<NetworkTransform>();
        root.Add<NetworkObject>();
        return root;
    });

    /// <summary>The yaw in degrees along which its strikes push.</summary>
    public float GetKickDirection() => memory.RotationY;

    /// <summary>One frame on the master.</summary>
    public void Simulate()
    {
        view ??= BeginSimulation();
        if (stateData.IsDead && Time.Now >= respawnTime)
            RespawnBot();
        phase.Execute(this);
        view.Follow();
    }

    internal void StepPhysics()
    {
        if (view is null)
            return;
        memory.isStanding |= stateData.IsDead;
        memory.StepPhysics();
        stateData.isUnderwater = memory.moveState == MoveState.Swim;
    }

    protected override void Spawned()
    {
        var settings = BotsDatabase.Instance;
        descriptor = settings.botDescriptors[Random.Shared.Next(settings.botDescriptors.Length)];
        memory = new BotMemory(this) { name = $"Player{Random.Shared.Next(10000)}", Position = Transform.Position };
        (stateData.health, phase, previousPosition) = (descriptor.baseHealth, settings.WanderState, Transform.Position);
        BotsSystem.activeControllers.Add(this);
        smr.ShowModel(false);
        if (Runner!.IsMaster)
            DrawIdentity();
        else
            StartRoutine(RequestInitData());
    }

    protected override void Despawned() => BotsSystem.activeControllers.Remove(this);

    /// <summary>Continues from where the object is shown, which on a new master is where the old one left it.</summary>
    AgentView BeginSimulation()
    {
        if (!HasIdentity)
            DrawIdentity();
        memory.RotateAt(Transform.Forward);
        phase.Prepare(this);
        return new AgentView(memory, Transform);
    }

    void DrawIdentity()
    {
        smr.RandomizeModel(descriptor.skinDescriptor);
        SetIdentity(memory.name, smr.GetSkinIndexes());
    }

    void SetIdentity(string nick, int[] skin)
    {
        (memory.name, HasIdentity) = (nick, true);
        smr.SetNickLabel(nick);
        smr.InitNetworkModel(skin);
        NetworkManager.SendJoinedMessageLocal(nick);
    }

    IEnumerator RequestInitData()
    {
        while (!WorldEntity.IsGameReady)
            yield return null;
        while (!HasIdentity && Runner is { IsMaster: false })
        {
            RequestInitDataRpc();
            yield return Wait.Seconds(RequestRetrySeconds);
        }
    }

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Frequent, ReceiversOnly = true)]
    private partial void RequestInitDataRpc();

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Crowd, ReceiversOnly = true)]
    private partial void ResponseInitDataRpc(PlayerRef target, string nick, [InRange(-1, byte.MaxValue)] int[] skin, [InRange(-1, byte.MaxValue)] int descriptorIndex, int health);

    void OnRequestInitDataRpc(CallInfo call)
    {
        if (HasIdentity && NetworkManager.CanAnswer(call, Transform.Position))
            ResponseInitDataRpc(call.Sender, memory.name, smr.GetSkinIndexes(), Array.IndexOf(BotsDatabase.Instance.botDescriptors, descriptor), stateData.health);
    }

    void OnResponseInitDataRpc(string nick, int[] skin, int descriptorIndex, int health)
    {
        if (HasIdentity || skin is not { Length: CharacterSMR.PartCount })
            return;
        descriptor = BotsDatabase.Instance.botDescriptors.ElementAtOrDefault(descriptorIndex) ?? descriptor;
        SetIdentity(NetworkString.Truncate(nick, MaxNameLength), skin);
        SetHealth(health);
    }
}
