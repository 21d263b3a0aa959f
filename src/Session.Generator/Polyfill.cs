namespace System.Runtime.CompilerServices;

/// <summary>Lets records compile for the old framework that compilers load generators from.</summary>
static class IsExternalInit;
