namespace Tamberlyn.Game;

/// <summary>Sets up what is seen and heard of the player on the own screen.</summary>
public sealed partial class LocalPlayer
{
    internal void InitPresentation()
    {
        Entity.LPC_UpdatePlayerSkin();
        Actions.PrepareEating(firstPersonHandHolder!);
        Entity.renderData.SetLayer(RenderLayers.OwnBody);
        firstPersonHand.AddArm();
        cameraRig!.SetActive(true);
        emotePortrait = new EmotePortrait(playerInterface.Transform, animationCamera!);
        Landed += Entity.Audio_Fall;
        AirLost += Entity.Audio_UnderwaterBubble;
        Entity.Damaged += ShakeCamera;
        DiedLocally += StartDeathCamera;
        Entity.Revived += StopDeathCamera;
    }
}
