namespace Tamberlyn.Game;

public sealed partial class SettingsMenu
{
    /// <summary>Opens the settings in a world, unless a building controls the camera: applying them would reset it.</summary>
    public void TryShowView()
    {
        if (LocalPlayer.Instance is { IsHoldingManualPreview: true } || TemplatePreviewMesher.instance is { orbitExpose: true })
        {
            LocalPlayer.Instance?.playerInterface.ShowToolTip(LocalizationManager.GetLocalizeData().cantUseWhileBuildingIsActive);
            AudioManager.Instance.PlaySoundError();
        }
        else
            this.Show();
    }
}
