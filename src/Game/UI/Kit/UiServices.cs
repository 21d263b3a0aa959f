namespace Tamberlyn.Game;

/// <summary>UI behavior shared by all scenes: the click sound of controls and the full-screen key.</summary>
sealed class UiServices : Component
{
    public static void Create() => Scenes.MakePersistent(new SceneObject(nameof(UiServices)).Add<UiServices>().SceneObject);

    protected override void OnEnable() => Selectable.AnyClicked += PlayClickSound;

    protected override void OnDisable() => Selectable.AnyClicked -= PlayClickSound;

    protected override void OnFrame()
    {
        if (Input.KeyDown(Key.F11))
            App.Window.IsFullScreen = !App.Window.IsFullScreen;
    }

    static void PlayClickSound() => AudioManager.Instance.PlaySoundClick();
}
