using System.Reflection;
using System.Runtime.Loader;

namespace Tamberlyn.Game.Tests;

/// <summary>Loads a second copy of our assemblies, whose statics no earlier test has touched. Costs as much as starting the game.</summary>
sealed class FreshStatics : AssemblyLoadContext
{
    /// <summary>Runs a static method in the copy. Its result must consist of framework types.</summary>
    public static T Run<T>(Func<T> staticMethod)
    {
        var method = staticMethod.Method;
        var copy = new FreshStatics().LoadFromAssemblyName(method.Module.Assembly.GetName()).ManifestModule.ResolveMethod(method.MetadataToken)!;
        var context = SynchronizationContext.Current;
        try
        {
            return (T)copy.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null)!;
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(context);
        }
    }

    protected override Assembly? Load(AssemblyName name) =>
        name.Name!.StartsWith("Tamberlyn") ? LoadFromAssemblyPath(Path.Combine(AppContext.BaseDirectory, $"{name.Name}.dll")) : null;
}
