namespace Tamberlyn.Engine;

/// <summary>The default material of particles, lines and trails.</summary>
static class EffectMaterials
{
    static Material? defaultMaterial;

    public static Material Default => defaultMaterial ??= new Material(Shader.Find("Particle"));
}
