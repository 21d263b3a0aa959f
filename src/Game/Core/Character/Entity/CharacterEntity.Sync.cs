/*
 * Carries changes of a villager from the master to its mirrors. The sending methods run on the
 * master and raise a remote call, and the matching OnRPC_ method applies the payload to the
 * receiver's character. Apart from the teleport, the handlers check for a linked or living
 * villager first, since a call can arrive before the mirror exists. Motion and state go out as one
 * value, while name, look, item and pose go to one player at a time.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The calls with which the master keeps the mirrors up to date. A guest that has no mirror yet ignores them; its spawned data is newer.</summary>
public sealed partial class CharacterEntity
{
    /// <summary>Keeps the call that carries a name and a pose within the size limit.</summary>
    const int MaxTextLength = 48;

    public void TeleportCharacterAtPointBroadcastLPC(Vector3 currentPos) => RPC_TeleportCharacterAtPointBroadcast(currentPos);

    /// <summary>
    /// Sends the state by name; the receiver looks the name up and applies the state's number.
    /// </summary>
    public void SyncConfigBehaviourLPC() => RPC_SyncConfigBehaviour(character.behaviourState?.GetName() ?? "");

    /// <summary>Marks <see cref="Character.customizationStats"/> to be saved, and sends it to the other players. Call it after an edit. Master only.</summary>
    public void SyncCustomizationLPC()
    {
        // SendSpawnedData reads this flag too, so a player who arrives after the edit is also sent
        // the look.
        character.isCustomized = true;
        // The call addresses a single player, hence the loop. The local player already has the
        // edited data, and a player without a network object has no authority to address.
        foreach (var player in PlayerEntity.All)
            if (!player.IsMine && player.Object is { } playerObject)
                LPC_ResponseSkinData(playerObject.InputAuthority);
    }

    /// <summary>Shows an item in place of its own until <see cref="ReleaseItem"/>. Master only.</summary>
    public void TakeItemInHand(int itemId) => RPC_SetItem(itemId);

    public void ReleaseItem() => RPC_ReleaseItem();

    internal void SyncMotionLPC(AgentMotion motion) => RPC_SyncMotion(motion);

    /// <summary>
    /// Both targets travel together and overwrite both fields, so a null clears the target that was
    /// there before.
    /// </summary>
    internal void SetCharacterTargetPlayerAllLPC() => RPC_SetCharacterTargetPlayerAll(character.targetPlayer.OrNull(), character.targetBot.OrNull());

    void LPC_ResponseSkinData(PlayerRef receiver)
    {
        // A null nickname and an empty one are different: null is sent as hasNickname false with
        // an empty text, and the receiver turns it back into null.
        var custom = character.customizationStats;
        RPC_ResponseSkinData(receiver, custom.GetSkinIndexes(), custom.nickname is not null, NetworkString.Truncate(custom.nickname ?? "", MaxTextLength), custom.itemInHandId,
            NetworkString.Truncate(custom.poseName ?? "", MaxTextLength), custom.isAnimPaused, custom.animationTiming, custom.isStill);
    }

    [RemoteCall(To.Nearby, From = From.Master, Rate = Rate.Crowd, Radius = AgentMotion.Radius, ReceiversOnly = true)]
    private partial void RPC_SyncMotion(AgentMotion motion);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_TeleportCharacterAtPointBroadcast(Vector3 currentPos);

    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_SetCharacterTargetPlayerAll(PlayerEntity? player, BotController? bot);

    [RemoteCall(To.Others, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_SyncConfigBehaviour(string behaviour);

    /// <summary>
    /// The ranges begin at -1 because GetSkinIndexes gives -1 for an absent part. The upper bound
    /// of 255 covers a look list of up to 256 entries.
    /// </summary>
    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Crowd, ReceiversOnly = true)]
    private partial void RPC_ResponseSkinData(PlayerRef target, [InRange(-1, byte.MaxValue)] int[] skins, bool hasNickname, string nickname, [InRange(-1, ushort.MaxValue)] int itemId, string poseName, bool isPaused, float timing, bool isStill);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_SetItem(int itemId);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_ReleaseItem();

    void OnRPC_SyncMotion(AgentMotion motion)
    {
        // The pattern also fails on null, so it covers both a missing mirror and a dead villager,
        // which late motion must not move.
        if (character is not { isDead: false })
            return;
        // The state comes first, so where both write the same value, that of the motion remains.
        CharacterSystem.ApplyClientState(character, (CharacterState)motion.State);
        motion.ApplyTo(character);
    }

    void OnRPC_TeleportCharacterAtPointBroadcast(Vector3 currentPos) => CorrectPosition(currentPos);

    void OnRPC_SetCharacterTargetPlayerAll(PlayerEntity? player, BotController? bot)
    {
        if (IsLinked)
            (character.targetPlayer, character.targetBot) = (player, bot);
    }

    void OnRPC_SyncConfigBehaviour(string behaviour)
    {
        // A name that matches no state gives null, and the mirror keeps the state it has.
        if (character is { isDead: false } && CharacterSystem.GetServerBehaviourByName(behaviour) is { } state)
            CharacterSystem.ApplyClientState(character, state.Number);
    }

    void OnRPC_ResponseSkinData(int[] skins, bool hasNickname, string nickname, int itemId, string poseName, bool isPaused, float timing, bool isStill)
    {
        // The pattern rejects null as well as any length other than nine, so no field is changed
        // by a malformed look.
        if (!IsLinked || skins is not { Length: CharacterSMR.PartCount })
            return;
        var custom = character.customizationStats;
        custom.SetSkinIndexes(skins);
        (custom.nickname, custom.itemInHandId, custom.isStill) = (hasNickname ? nickname : null, itemId, isStill);
        (custom.poseName, custom.isAnimPaused, custom.animationTiming) = (poseName, isPaused, timing);
        // Set on the guest too, so that it would pass the look on to newcomers if it became the
        // master.
        character.isCustomized = true;
        character.ApplyCustomization();
    }

    void OnRPC_SetItem(int itemId)
    {
        // An id that is not an item leaves the hand as it was.
        if (IsLinked && NetworkManager.GetDataById(itemId) is ItemData item)
            characterSMR.SetItemInHand(item);
    }

    void OnRPC_ReleaseItem()
    {
        // The item of its own is read afresh from the customization, which TakeItemInHand leaves
        // untouched, so nothing has to be remembered while another item is shown.
        if (IsLinked)
            ShowOwnItem();
    }
}
