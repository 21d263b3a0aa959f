using Tamberlyn.Tools.ScenePainter.Rendering;
using Tamberlyn.Tools.ScenePainter.World;

namespace Tamberlyn.Tools.ScenePainter.Scenes;

/// <summary>A little world built for one picture.</summary>
/// <param name="Build">Fills the grid and tells where the picture is taken from.</param>
sealed record Scene(string Name, Weather Weather, Func<Grid, Camera> Build);
