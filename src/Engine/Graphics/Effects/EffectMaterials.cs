namespace Tamberlyn.Engine;

/// <summary>What effects are drawn with when they bring no material.</summary>
static class EffectMaterials
{
    static Material? plain;

    public static Material Plain => plain ??= new Material(Shader.Find("Particle"));
}
