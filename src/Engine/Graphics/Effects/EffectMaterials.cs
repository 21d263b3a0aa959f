namespace Tamberlyn.Engine;

/// <summary>The default material of particles, lines and trails.</summary>
static class EffectMaterials
{
    static Material? plain;

    public static Material Plain => plain ??= new Material(Shader.Find("Particle"));
}
