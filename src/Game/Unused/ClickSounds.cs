namespace Tamberlyn.Game;

/// <summary>Plays a sound when its button is clicked.</summary>
public sealed class ButtonOnClickSound : Component
{
    public AudioClip? audioClip;

    protected override void OnCreate() => Get<Button>()!.OnClick.AddListener(() => AudioManager.Instance.PlaySound(audioClip));
}

/// <summary>Plays a sound when its toggle is clicked.</summary>
public sealed class ToggleOnClickSound : Component, IPointerClick
{
    public AudioClip? audioClip;

    public void OnPointerClick(PointerEvent pointer) => AudioManager.Instance.PlaySound(audioClip);
}

/// <summary>Plays a sound when its object is clicked.</summary>
public sealed class ViewOnClickSound : Component, IPointerClick
{
    public AudioClip? audioClip;

    public void OnPointerClick(PointerEvent pointer) => AudioManager.Instance.PlaySound(audioClip);
}
