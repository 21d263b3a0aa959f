namespace Tamberlyn.Engine;

/// <summary>
/// Animates the bones of the object's <see cref="Figure"/>, or else its descendants, with an <see cref="AnimatorController"/>. Disabling it freezes the pose.
/// </summary>
public sealed class Animator : Component
{
    static readonly List<Animator> active = [];
    readonly Dictionary<string, float> parameters = [];
    readonly HashSet<string> triggers = [];
    AnimatorController? controller;
    AnimatorLayerPlayer[] players = [];
    Pose? pose;
    Figure? figure;

    /// <summary>The clips and state rules. Setting it restarts playback but keeps the parameters.</summary>
    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            controller = value;
            players = value is null ? [] : [.. value.Layers.Select(static layer => new AnimatorLayerPlayer(layer))];
        }
    }

    /// <summary>Playback speed multiplier; 0 pauses.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Also animates while the game is paused. For figures in menus.</summary>
    public bool IgnoresTimeScale { get; set; }

    /// <summary>What stops while the figure is not visible. Objects without a figure always animate.</summary>
    public AnimatorCullingMode CullingMode { get; set; } = AnimatorCullingMode.CullPose;

    public bool GetBool(string name) => GetFloat(name) != 0;

    public void SetBool(string name, bool value) => SetFloat(name, value ? 1 : 0);

    public void SetInt(string name, int value) => SetFloat(name, value);

    public float GetFloat(string name) => parameters.GetValueOrDefault(name);

    public void SetFloat(string name, float value) => parameters[name] = value;

    /// <summary>Sets a trigger. The first matching rule consumes it and plays its state once.</summary>
    public void SetTrigger(string name) => triggers.Add(name);

    /// <summary>
    /// Switches to a state immediately, starting at a normalized time (0 to 1). The state plays until its clip ends or the rules
    /// select a different state than before. Unknown names are ignored.
    /// </summary>
    public void Play(string state, int layer = 0, float normalizedTime = 0) => CrossFade(state, 0, layer, normalizedTime);

    /// <summary>Like <see cref="Play"/>, but blends to the state over the given time.</summary>
    public void CrossFade(string state, float seconds, int layer = 0, float normalizedTime = 0)
    {
        if (layer < players.Length && players[layer].Layer.FindState(state) is { } found)
            players[layer].Play(found, seconds, normalizedTime);
    }

    /// <summary>Like <see cref="CrossFade"/>, for a clip that need not belong to the controller. Layer 0 works without a controller.</summary>
    public void Play(AnimationClip clip, float fadeSeconds = 0, int layer = 0, float normalizedTime = 0)
    {
        if (players.Length == 0)
            players = [new AnimatorLayerPlayer(AnimatorLayer.Empty)];
        if (layer < players.Length)
            players[layer].Play(new AnimatorState(clip.Name, clip), fadeSeconds, normalizedTime);
    }

    /// <summary>The layer's current state.</summary>
    public AnimatorStateInfo GetState(int layer = 0) => layer < players.Length ? players[layer].GetInfo(this) : default;

    /// <summary>Runs between the frame update and the late update, so that the late update sees the animated bones.</summary>
    internal static void UpdateAll()
    {
        for (var i = 0; i < active.Count; i++)
            active[i].Advance(active[i].IgnoresTimeScale ? Time.UnscaledDelta : Time.Delta);
    }

    internal bool ConsumeTrigger(string trigger) => triggers.Remove(trigger);

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);

    void Advance(float seconds)
    {
        if (players.Length == 0)
            return;
        if (pose is null)
        {
            figure = Get<Figure>();
            pose = new Pose(figure is null ? new Rig(Transform) : new Rig(figure));
        }
        var isCulled = CullingMode != AnimatorCullingMode.AlwaysAnimate && figure is { IsVisible: false };
        if (isCulled && CullingMode == AnimatorCullingMode.CullCompletely)
            return;
        foreach (var player in players)
            player.Advance(this, seconds * Speed);
        if (isCulled)
            return;
        pose.ResetToRest();
        players[0].ApplyBase(pose);
        for (var i = 1; i < players.Length; i++)
            players[i].ApplyOverride(pose);
        pose.Rig.Apply(pose);
    }
}

/// <summary>What an <see cref="Animator"/> does while no camera sees its figure, which on a server is always.</summary>
public enum AnimatorCullingMode
{
    AlwaysAnimate,

    /// <summary>States and their times advance, but the bones are not moved.</summary>
    CullPose,

    /// <summary>Nothing advances.</summary>
    CullCompletely,
}

/// <summary>A snapshot of a playing state.</summary>
/// <param name="Length">Clip duration in seconds at normal speed.</param>
/// <param name="NormalizedTime">1 at the end of the first cycle; keeps increasing for looping states.</param>
public readonly record struct AnimatorStateInfo(string Name, string Tag, float Length, float Speed, float SpeedMultiplier, float NormalizedTime);
