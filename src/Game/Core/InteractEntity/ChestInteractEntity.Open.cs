using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Opening and closing. The master lets one player at a time open a chest. Every change is stored at once,
/// so that a save or a lost connection does not bring back items that have been taken out.
/// </summary>
public sealed partial class ChestInteractEntity
{
    /// <summary>Whoever joins downloads the contents of all chests, and players can place and fill them without end.</summary>
    internal const int MaxStoredChests = 50_000;

    /// <summary>Seconds that the last contents may need from a guest who is elsewhere already.</summary>
    const float MaxCloseDelay = 10;

    /// <summary>The open chests, by the player who has them open. Master only.</summary>
    static readonly Dictionary<PlayerRef, ChestInteractEntity> all = [];

    /// <summary>The chest that the local player has open, if any.</summary>
    public static ChestInteractEntity? Current { get; private set; }

    /// <summary>Guest only: the contents have changed since the master received them.</summary>
    internal bool IsUnsent { get; set; }

    /// <summary>Shows the chest's window unless another player has it open. On a client, that happens when the master answers.</summary>
    public static void TryOpen(Vector3Int pos)
    {
        TryClose();
        if (NetworkManager.IsClient)
            NetworkManager.SendChestRequestEvent(pos);
        else if (NetworkManager.Instance is { } hub && TryOpenForClient(pos, hub.LocalPlayer))
        {
            var chest = all[hub.LocalPlayer];
            chest.inventory.Changed += chest.Save;
            Show(chest);
        }
        else
            ShowInUse(FindUser(pos));
    }

    /// <summary>Master only: the player who has the chest open, if any.</summary>
    public static PlayerRef FindUser(Vector3Int pos) => all.FirstOrDefault(entry => entry.Value.position == pos && entry.Value.breaker is null).Key;

    /// <summary>Tells the local player who has the chest open.</summary>
    internal static void ShowInUse(PlayerRef user)
    {
        if (PlayerEntity.GetPlayerByRef(user) is { Nickname: var nickname })
            PlayerInterface.Notify(texts => string.Format(texts.chestInUse, ForeignText.Isolate(nickname)));
    }

    /// <summary>Closes the window of <see cref="Current"/> and frees the chest for other players.</summary>
    public static void TryClose()
    {
        if (Current is not { } chest)
            return;
        if (chest.IsUnsent)
            NetworkManager.ActionReceivePlayerSaveOriginalRequest();
        Current = null;
        LocalPlayer.Instance?.playerInterface.HideChestMenu();
        if (NetworkManager.IsClient)
            NetworkManager.SendChestCloseEvent(chest);
        else if (NetworkManager.Instance is { } hub)
            Release(hub.LocalPlayer);
    }

    /// <summary>Master only: reserves the chest for the player, and turns generated loot into a record. Whoever asks for one has closed the last one, or never got it.</summary>
    public static bool TryOpenForClient(Vector3Int pos, PlayerRef owner)
    {
        Release(owner);
        if (FindOpenChest(pos) is { IsLeftBehind: true })
            Release(FindUser(pos));
        if (BlockProvider.Get(pos) != BlockDataBase.Instance.chest.id || !FindUser(pos).IsNone)
            return false;
        var chests = WorldEntity.Instance!.chestSaveDictionary;
        var isStored = chests.ContainsKey(pos);
        if (!isStored && (chests.Count >= MaxStoredChests || NetworkManager.Instance?.GetBuildPace(owner)?.Records.TryTake(1) == false))
            return false;
        var chest = all[owner] = GetInteractEntity(pos);
        if (!isStored)
            chest.Save();
        return true;
    }

    public static void OnClientTryOpen(ChestSave chestSave)
    {
        var chest = new ChestInteractEntity(chestSave);
        chest.inventory.Changed += () => NetworkManager.SendChestChangeEvent(chest);
        Show(chest);
    }

    /// <summary>Guest only: the contents of the open chest, if they have changed since the last call.</summary>
    internal static ChestSave? TakeUnsentChange()
    {
        if (Current is not { IsUnsent: true } chest)
            return null;
        chest.IsUnsent = false;
        return chest.ToRecord();
    }

    /// <summary>Master only. Ignored unless this player has the chest open. Unknown ids become empty slots.</summary>
    public static bool TryChangeForClient(ChestSave chestSave, PlayerRef player)
    {
        if (!all.TryGetValue(player, out var chest) || chest.position != new Vector3Int(chestSave.positionX, chestSave.positionY, chestSave.positionZ))
            return false;
        chest.inventory.Load(chestSave.inventory);
        chest.Save();
        return true;
    }

    /// <summary>Master only. Ignored unless this player has the chest open.</summary>
    public static void TryCloseForClient(ChestSave chestSave, PlayerRef player)
    {
        if (TryChangeForClient(chestSave, player))
            Release(player);
    }

    /// <summary>Master only: frees the chest that the player has open.</summary>
    public static void Release(PlayerRef player)
    {
        if (all.Remove(player, out var chest) && chest.breaker is not null)
            chest.SpawnDropFromChest();
    }

    /// <summary>
    /// Closes the window of a chest that the local player has left behind. On the master, others may then take a chest from a guest who keeps it from
    /// twice the distance, or who has no living player, unless the last contents may still be on their way.
    /// </summary>
    internal static void CloseDistant(float maxDistance)
    {
        if (Current is { } current && PlayerEntity.Instance.OrNull() is { } local && !local.CanReach(current.position, maxDistance))
            TryClose();
        if (all.Count == 0 || NetworkManager.Instance is not { } hub)
            return;
        foreach (var (player, chest) in all)
            if (player == hub.LocalPlayer || hub.Runner?.IsActive(player) != true || hub.GetPeer(player).QueuedChangeBytes > 0
                || PlayerEntity.GetPlayerByRef(player) is { isNetDied: false } guest && guest.CanReach(chest.position, 2 * maxDistance))
                chest.lastReachTime = Time.Now;
            else if (chest is { breaker: not null, IsLeftBehind: true })
            {
                Release(player);
                return;
            }
    }

    [ModuleInitializer]
    internal static void ResetOpenChestsOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        all.Clear();
        Current = null;
    };

    static ChestInteractEntity? FindOpenChest(Vector3Int pos) => all.GetValueOrDefault(FindUser(pos));

    static void Show(ChestInteractEntity chest)
    {
        Current = chest;
        // The player may have died while the master's answer was on its way.
        if (LocalPlayer.Instance is { Entity.stateData.IsDead: false, playerInterface: { } hud })
            hud.ShowChestMenu(chest.inventory);
        else
            TryClose();
    }
}
