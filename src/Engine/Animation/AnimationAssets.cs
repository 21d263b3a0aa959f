using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Tamberlyn.Engine;

/// <summary>Registers the asset loaders for figure models, animator controllers and clips.</summary>
static class AnimationAssets
{
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "Loading by path has to work in tests and tools that start nothing else.")]
    internal static void Register()
    {
        Assets.RegisterLoader(FigureModel.Load);
        Assets.RegisterLoader(AnimatorController.Load);
        Assets.RegisterLoader(FindClip);
    }

    /// <summary>"Animations/Person/walk" is the clip "walk" of the file "Animations/Person".</summary>
    static AnimationClip? FindClip(string path)
    {
        var slash = path.LastIndexOf('/');
        return slash < 0 ? null : Assets.Load<AnimatorController>(path[..slash])?.Clips.FirstOrDefault(clip => clip.Name == path[(slash + 1)..]);
    }
}
