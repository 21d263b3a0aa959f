/*
 * Carries a player's look as ten networked ids and paints the model from them. The owner loads the
 * stored look into the ids and repaints directly; on other peers the change hooks lead to the same
 * UpdateSkinSelf. That method compares the combined ids with Look, so repeated calls for an
 * unchanged look cost no painting. The shader methods are separate from this and also cover the
 * blocks held in the hands.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The player's look. The owner publishes it as networked state, so late joiners get it too.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>
    /// The networked capacity of each look id.
    /// </summary>
    const int MaxLookIdLength = 32;

    public PlayerRenderData renderData = null!;

    /// <summary>The look that the model shows.</summary>
    public PlayerLook Look { get; private set; }

    [Networked(Capacity = MaxLookIdLength)] private partial string NetworkSkinTextureID { get; set; }
    [Networked(Capacity = MaxLookIdLength)] private partial string NetworkEyesTextureID { get; set; }
    [Networked(Capacity = MaxLookIdLength)] private partial string NetworkHairTextureID { get; set; }
    [Networked(Capacity = MaxLookIdLength)] private partial string NetworkHairColorID { get; set; }
    [Networked(Capacity = MaxLookIdLength)] private partial string NetworkShirtTextureID { get; set; }
    [Networked(Capacity = MaxLookIdLength)] private partial string NetworkPantsTextureID { get; set; }
    [Networked(Capacity = MaxLookIdLength)] private partial string NetworkGlovesTextureID { get; set; }
    [Networked(Capacity = MaxLookIdLength)] private partial string NetworkShoesTextureID { get; set; }
    [Networked(Capacity = MaxLookIdLength)] private partial string NetworkCloakTextureID { get; set; }
    [Networked(Capacity = MaxLookIdLength)] private partial string NetworkHatTextureID { get; set; }

    /// <summary>Publishes the stored look. Owner only.</summary>
    public void LPC_UpdatePlayerSkin()
    {
        (NetworkSkinTextureID, NetworkEyesTextureID, NetworkHairTextureID, NetworkHairColorID, NetworkShirtTextureID, NetworkPantsTextureID,
            NetworkGlovesTextureID, NetworkShoesTextureID, NetworkCloakTextureID, NetworkHatTextureID) = PlayerLook.LoadStored();
        // Called after all ten ids are set, so that the owner's model is painted with the complete
        // look.
        UpdateSkinSelf();
    }

    /// <summary>Paints the model from the networked look, if that has changed.</summary>
    void UpdateSkinSelf()
    {
        // Reads all ids, not just the changed one. If several arrive one after another, each step
        // may paint a mixed look, and the last one leaves the complete look.
        var look = new PlayerLook(NetworkSkinTextureID, NetworkEyesTextureID, NetworkHairTextureID, NetworkHairColorID, NetworkShirtTextureID,
            NetworkPantsTextureID, NetworkGlovesTextureID, NetworkShoesTextureID, NetworkCloakTextureID, NetworkHatTextureID);
        // Several hooks can lead here for one change of clothes; those that find nothing new stop
        // at this point.
        if (look == Look)
            return;
        // Set before painting, so that a later ShowArmor passes the same look to PaintArmor.
        Look = look;
        renderData.Paint(look);
        // The armor is painted again after the look, since PaintArmor depends on both.
        renderData.PaintArmor(WornArmor, look);
    }

    /// <summary>Follows the shadow settings.</summary>
    internal static void ReloadShaders()
    {
        foreach (var player in All)
            player.ReloadShader();
    }

    internal void ReloadShader()
    {
        // ShowArmor calls this method too, so the choice has to come from the current setting each
        // time and not only when the setting changes.
        renderData.SetShader((SettingsManager.IsShadowsEnabled ? GameDataBase.Instance.entityShadowShader : GameDataBase.Instance.entityFogShader)!);
        UpdateHandShader();
    }

    void UpdateHandShader()
    {
        // The first-person hand exists only where Local is set; the held object below is updated
        // for other players too. Inactive blocks are included, so that one hidden now has the
        // right shader when it appears.
        Local?.firstPersonHand.Model.OrNull()?.GetInChildren<BlockEntity>(includeInactive: true)?.UpdateShader1View();
        holdGO.OrNull()?.GetInChildren<BlockEntity>(includeInactive: true)?.UpdateShader3D();
    }

    /// <summary>
    /// The hooks ignore their arguments, because UpdateSkinSelf reads the properties. An id added
    /// to the look needs its own hook, as well as a place in LPC_UpdatePlayerSkin and
    /// UpdateSkinSelf.
    /// </summary>
    void OnNetworkSkinTextureIDChanged(string previous, string current) => UpdateSkinSelf();

    void OnNetworkEyesTextureIDChanged(string previous, string current) => UpdateSkinSelf();

    void OnNetworkHairTextureIDChanged(string previous, string current) => UpdateSkinSelf();

    void OnNetworkHairColorIDChanged(string previous, string current) => UpdateSkinSelf();

    void OnNetworkShirtTextureIDChanged(string previous, string current) => UpdateSkinSelf();

    void OnNetworkPantsTextureIDChanged(string previous, string current) => UpdateSkinSelf();

    void OnNetworkGlovesTextureIDChanged(string previous, string current) => UpdateSkinSelf();

    void OnNetworkShoesTextureIDChanged(string previous, string current) => UpdateSkinSelf();

    void OnNetworkHatTextureIDChanged(string previous, string current) => UpdateSkinSelf();

    void OnNetworkCloakTextureIDChanged(string previous, string current) => UpdateSkinSelf();
}
