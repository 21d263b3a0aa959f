namespace Tamberlyn.Engine;

/// <summary>
/// Moves the bones below its object by the rules of a controller. Switched off it freezes the pose.
/// </summary>
public sealed class Animator : Component
{
    static readonly List<Animator> active = [];
    readonly Dictionary<string, float> parameters = [];
    readonly HashSet<string> triggers = [];
    AnimatorController? controller;
    AnimatorPlayer[] players = [];
    Pose? pose;

    /// <summary>Which clips there are and when they play. A new one begins anew; parameters stay.</summary>
    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            controller = value;
            players = value is null ? [] : [.. value.Layers.Select(static layer => new AnimatorPlayer(layer))];
        }
    }

    /// <summary>Speed of everything; 0 holds the pose.</summary>
    public float Speed { get; set; } = 1;

    public bool GetBool(string name) => GetFloat(name) != 0;

    public void SetBool(string name, bool value) => SetFloat(name, value ? 1 : 0);

    public int GetInt(string name) => (int)GetFloat(name);

    public void SetInt(string name, int value) => SetFloat(name, value);

    public float GetFloat(string name) => parameters.GetValueOrDefault(name);

    public void SetFloat(string name, float value) => parameters[name] = value;

    /// <summary>Lets a rule that waits for it play its state once.</summary>
    public void SetTrigger(string name) => triggers.Add(name);

    public void ResetTrigger(string name) => triggers.Remove(name);

    public bool HasState(string name, int layer = 0) => layer < players.Length && players[layer].Layer.Find(name) is not null;

    /// <summary>
    /// Changes to a state now, from a part of its length (0 start, 1 end). It stays until its clip has ended or the parameters ask for
    /// something else than before. An unknown name changes nothing.
    /// </summary>
    public void Play(string state, int layer = 0, float normalizedTime = 0) => CrossFade(state, 0, layer, normalizedTime);

    /// <summary>The same, softly over some seconds.</summary>
    public void CrossFade(string state, float seconds, int layer = 0, float normalizedTime = 0)
    {
        if (layer < players.Length && players[layer].Layer.Find(state) is { } found)
            players[layer].Play(found, seconds, normalizedTime);
    }

    /// <summary>What a layer plays at the moment.</summary>
    public AnimatorStateInfo GetState(int layer = 0) => layer < players.Length ? players[layer].GetInfo(this) : default;

    /// <summary>Called between the frame updates and the late ones, so that the latter see the bones in place.</summary>
    internal static void UpdateAll()
    {
        for (var i = 0; i < active.Count; i++)
            active[i].Advance(Time.Delta);
    }

    internal bool Takes(string trigger) => triggers.Remove(trigger);

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);

    void Advance(float seconds)
    {
        if (players.Length == 0)
            return;
        pose ??= new Pose(Transform);
        pose.Rest();
        for (var i = 0; i < players.Length; i++)
            players[i].Advance(this, pose, seconds * Speed, isBase: i == 0);
        pose.Show();
    }
}

/// <summary>A state as it plays.</summary>
/// <param name="Length">Seconds of its clip at normal speed.</param>
/// <param name="NormalizedTime">1 is the end of the first round; looping states go on counting.</param>
public readonly record struct AnimatorStateInfo(string Name, string Tag, float Length, float Speed, float SpeedMultiplier, float NormalizedTime);
