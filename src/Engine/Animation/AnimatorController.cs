namespace Tamberlyn.Engine;

/// <summary>
/// A figure's animation clips and the rules that select which state plays. assets/Models/Figures/README.md describes the file format.
/// </summary>
public sealed class AnimatorController : EngineObject
{
    readonly Dictionary<string, AnimationClip> clips = [];

    AnimatorController(InheritedNode file)
    {
        file.CheckKeys("inherits", "clips", "layers");
        foreach (var (name, node) in file.GetEntries("clips"))
            if (!node.IsRemoved)
                clips[name] = new AnimationClip(name, node);
        if (clips.Count == 0)
            throw file.Error("there are no clips");
        Layers = [.. file.GetItems("layers").Select(node => new AnimatorLayer(node, clips))];
    }

    public IReadOnlyCollection<AnimationClip> Clips => clips.Values;

    internal IReadOnlyList<AnimatorLayer> Layers { get; }

    /// <summary>The clips of the first layer's states with that tag, in the order of the file.</summary>
    public IEnumerable<AnimationClip> GetTaggedClips(string tag) => Layers.Take(1).SelectMany(static layer => layer.States).Where(state => state.Tag == tag).Select(static state => state.Clip);

    public static AnimatorController? Load(string path) => Assets.FindFile(path, ".yaml") is { } file ? Read(DataNode.Load(file)) : null;

    public static AnimatorController Read(DataNode file) => new(InheritedNode.Resolve(file));
}
